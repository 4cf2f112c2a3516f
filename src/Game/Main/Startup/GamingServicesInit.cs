using Tolvane.Engine;
using Tolvane.Services;

namespace Tolvane.Main.Startup;

public sealed class GamingServicesInit : AInitializer
{
    public string environment = "production";
    public float timeout = 10;

    public override IEnumerator<Wait> IEInitialize()
    {
        var start = ExternalServices.Current.Gaming.Initialize(environment);
        for (var waited = 0f; !start.IsCompleted && waited < timeout; waited += Time.Delta) yield return Wait.Frame;
        if (!start.IsCompletedSuccessfully) App.Log.Warning("the gaming services are not there");
        Complete();
    }
}
