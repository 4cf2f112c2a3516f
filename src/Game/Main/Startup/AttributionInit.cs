using Tolvane.Engine;

namespace Tolvane.Main.Startup;

public sealed class AttributionInit : AGuardedInitializer
{
    protected override void DoWork() => App.Add(new("Attribution") { Components = { new AttributionObject() } }).Persist();
}
