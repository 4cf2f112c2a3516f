using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// Deactivates a spawner when its area is complete. A section's last area stays active, so it would still fire after the fight.
sealed class EndsWithArea : Component
{
    public SectionArea area = null!;

    protected override void OnEnable() => area.OnObjectivesCompleted += End;
    protected override void OnDisable() => area.OnObjectivesCompleted -= End;

    void End(SectionObjective? last) => Node.IsActive = false;
}
