using Tolvane.Engine;

namespace Tolvane.Interface;

/// <summary>Stores pairs of a control and the node that shows a copy of it. Nothing reads these pairs.</summary>
public sealed class FakeUIDisplayDuplicator : Component
{
    public readonly record struct DisplayPartner(SceneNode target, SceneNode display);

    public List<DisplayPartner> displayPartners = [];

    // Not used by the game itself

    public bool autoUpdate = true;
}
