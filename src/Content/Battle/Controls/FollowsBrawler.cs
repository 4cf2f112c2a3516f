using Tolvane.Brawlers;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// Keeps a portrait on the brawler in play, or on the one whom a swap would bring in.
sealed class FollowsBrawler : Component
{
    public bool showsNext;

    protected override void OnEnable() => Update();

    protected override void Update()
    {
        var player = showsNext ? SwapButton.Next : PlayerCharacterContainer.currentPlayer;
        if (player != null) Get<FigureImage>().figure = player.data.figure;
    }
}
