using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Fight.Brawlers;

namespace Tolvane.Content.Fight.Battle;

/// <summary>
/// Makes a portrait show the active brawler, or the one that a swap would bring in. Build a large portrait without a figure. Otherwise the figure's
/// texture is loaded at the start of the battle, not when the portrait appears.
/// </summary>
sealed class FollowsBrawler : Component
{
    public bool showsNext;

    protected override void OnEnable() => Update();

    protected override void Update()
    {
        var player = showsNext ? SwapButton.Next : PlayerCharacterContainer.currentPlayer;
        if (player != null) Get<FigureImage>().figure = player.data.figure;
        // Without a battle there is no active brawler. Then the portrait shows the brawler Teyan.
        else if (!showsNext) Get<FigureImage>().figure = "teyan";
    }
}
