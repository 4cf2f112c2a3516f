using Tolvane.Engine;

namespace Tolvane.Stages.Screens;

/// One step of the way through a stage, as the header shows it.
public sealed class StageProgressNode : Component
{
    public enum ProgressNodeStatus { EMPTY, YELLOW, GREEN, RED }

    public SceneNode yellowNode = null!, greenNode = null!;
    public SceneNode? redNode;

    public void SetStatus(ProgressNodeStatus newStatus)
    {
        yellowNode.IsActive = newStatus == ProgressNodeStatus.YELLOW;
        greenNode.IsActive = newStatus == ProgressNodeStatus.GREEN;
        if (redNode != null) redNode.IsActive = newStatus == ProgressNodeStatus.RED;
    }
}
