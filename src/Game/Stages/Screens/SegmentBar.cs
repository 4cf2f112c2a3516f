using Tolvane.Engine;

namespace Tolvane.Stages.Screens;

/// One piece of a row.
public sealed class SegmentBar : Component
{
    /// Shown while the segment is filled.
    public SceneNode barDisplay = null!;
}
