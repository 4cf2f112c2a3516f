using Tolvane.Core.Startup;
using Tolvane.Engine;

namespace Tolvane.Services;

/// Starts the advertising client for the simple start-up; the usual one has `AdsInit`. It outlives its scene, since the answer may be late.
public sealed class GoogleMobileAdInitializer : Controller
{
    bool isInitialized;

    protected override void Awake() => BecomePersistentSingle<GoogleMobileAdInitializer>();

    public override void Initialize()
    {
        var client = OutsideServices.Current.Advertising;
        client.RaisesEventsOnMainThread = true;
        client.Initialize(_ =>
        {
            isInitialized = true;
            Publish(new GoogleMobileAdInitializedSignal(IsInitialized: true));
        });
    }

    // Not used by the game itself

    public static bool IsInitialized => App.Current.Single<GoogleMobileAdInitializer>() is { isInitialized: true };
}
