namespace Tolvane.Services;

public enum AdType { Rewarded, Interstitial, Banner }

/// Ads can be asked for from now on.
public readonly record struct GoogleMobileAdInitializedSignal(bool IsInitialized);

/// An ad that covered the whole game is gone.
public readonly record struct AdCloseSignal(AdType AdType);
