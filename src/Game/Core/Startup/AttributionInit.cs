using Tolvane.Engine;

namespace Tolvane.Core.Startup;

public sealed class AttributionInit : AGuardedInitializer
{
    protected override void Work() => App.Add(new("Attribution") { Components = { new AttributionObject() } }).Persist();
}
