using Tolvane.Engine;

namespace Tolvane.Menus.Widgets;

/// Records which stand-in shows which control. It only holds the pairs.
public sealed class FakeUIDisplayDuplicator : Component
{
    public readonly record struct DisplayPartner(SceneNode target, SceneNode display);

    public List<DisplayPartner> displayPartners = [];

    // Not used by the game itself

    public bool autoUpdate = true;
}
