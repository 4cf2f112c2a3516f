namespace Tolvane.Services;

/// Ads can be asked for from now on.
public readonly record struct GoogleMobileAdInitializedSignal(bool IsInitialized);
