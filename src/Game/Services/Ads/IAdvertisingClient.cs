namespace Tolvane.Services;

/// The advertising network.
public interface IAdvertisingClient
{
    /// Whether the client's events must come on the main thread.
    bool RaisesEventsOnMainThread { get; set; }

    void Initialize(Action<string> onInitialized);

    /// Answers with a rewarded or interstitial ad, or with an error.
    void Load(AdType type, string unitId, string keyword, Action<IFullScreenAd?, string?> onAnswer);

    /// Of the standard size, at the bottom of the screen.
    IBannerView CreateBanner(string unitId);
}

/// Can be shown once.
public interface IFullScreenAd
{
    event Action? Opened, Closed, Failed;

    bool CanShow { get; }

    void Show(Action? onRewardEarned);
    void Destroy();
}

/// Shows itself as soon as it has loaded.
public interface IBannerView
{
    event Action? Loaded, Opened, Closed;
    event Action<string>? LoadFailed;

    void Load(string keyword);
    void Destroy();
}
