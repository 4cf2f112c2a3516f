using Tolvane.Brawlers;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// Keeps a portrait on the brawler in play, or on the one whom a swap would bring in. A large portrait should have no figure before:
/// its pixels would be loaded with the battle.
sealed class FollowsBrawler : Component
{
    public bool showsNext;

    protected override void OnEnable() => Update();

    protected override void Update()
    {
        var player = showsNext ? SwapButton.Next : PlayerCharacterContainer.currentPlayer;
        if (player != null) Get<FigureImage>().figure = player.data.figure;
        // A panel that is shown without a battle.
        else if (!showsNext) Get<FigureImage>().figure = "teyan";
    }
}
