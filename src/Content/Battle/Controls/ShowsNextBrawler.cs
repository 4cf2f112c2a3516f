using Tolvane.Brawlers;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// Keeps a portrait on the brawler whom a swap would bring in.
sealed class ShowsNextBrawler : Component
{
    protected override void OnEnable() => Update();

    protected override void Update()
    {
        if (SwapButton.Next is { } next) Get<FigureImage>().figure = next.data.figure;
    }
}
