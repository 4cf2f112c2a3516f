using Tolvane.Engine;
using Tolvane.Stages.View;

namespace Tolvane.Content.Spectacle;

/// Plays camera flairs each time its node is switched on.
sealed class FlairsOnEnable : Component
{
    public GameFlairValuesContainer[] flairs = [];

    protected override void OnEnable()
    {
        foreach (var flair in flairs) GameFlairController.SetFlair(flair, Node);
    }
}
