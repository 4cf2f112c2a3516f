using Tolvane.Engine;
using Tolvane.Fight.Combat;

namespace Tolvane.Fight.Stages.Screens;

public sealed class AirRecoverLogger : Component
{
    public ActionLogUI? _actionLog;

    protected override void Awake() => Subscribe<AirRecoverEvent>(_ => _actionLog?.Log("air recover"));
}
