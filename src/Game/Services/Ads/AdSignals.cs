namespace Tolvane.Services;

public enum AdType { Banner, Interstitial, Rewarded }

/// Ads can be asked for from now on.
public readonly record struct GoogleMobileAdInitializedSignal(bool IsInitialized);

/// A full-screen ad has opened. Banners publish none of these three.
public readonly record struct AdOpenSignal(AdType AdType, string AdUnitId = "", object? Ad = null);

public readonly record struct AdCloseSignal(AdType AdType, string AdUnitId = "", object? Ad = null);

/// A full-screen ad was loaded but could not be shown.
public readonly record struct AdFailSignal(AdType AdType, string AdUnitId = "", object? Ad = null);
