using Tolvane.Engine;
using Tolvane.Fight.Combat;

namespace Tolvane.Fight.Stages.Screens;

public sealed class GroundRecoverLogger : Component
{
    public ActionLogUI? _actionLog;

    protected override void Awake() => Subscribe<GroundRecoverEvent>(_ => _actionLog?.Log("ground recover"));
}
