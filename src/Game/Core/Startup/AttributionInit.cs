using Tolvane.Engine;

namespace Tolvane.Core.Startup;

public sealed class AttributionInit : AGuardedInitializer
{
    protected override void DoWork() => App.Add(new("Attribution") { Components = { new AttributionObject() } }).Persist();
}
