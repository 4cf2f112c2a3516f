using Tolvane.Combat;
using Tolvane.Engine;

namespace Tolvane.Stages.Screens;

/// Logs every air recovery.
public sealed class AirRecoverLogger : Component
{
    public ActionLogUI? _actionLog;

    protected override void Awake() => Subscribe<AirRecoverEvent>(_ => _actionLog?.Log("air recover"));
}
