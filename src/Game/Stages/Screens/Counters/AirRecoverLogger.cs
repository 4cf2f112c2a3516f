using Tolvane.Combat;
using Tolvane.Engine;

namespace Tolvane.Stages.Screens;

public sealed class AirRecoverLogger : Component
{
    public ActionLogUI? _actionLog;

    protected override void Awake() => Subscribe<AirRecoverEvent>(_ => _actionLog?.Log("air recover"));
}
