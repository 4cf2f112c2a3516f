using Tolvane.Combat;
using Tolvane.Engine;

namespace Tolvane.Stages.Screens;

public sealed class GroundRecoverLogger : Component
{
    public ActionLogUI? _actionLog;

    protected override void Awake() => Subscribe<GroundRecoverEvent>(_ => _actionLog?.Log("ground recover"));
}
