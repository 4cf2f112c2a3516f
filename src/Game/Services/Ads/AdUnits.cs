using Tolvane.Engine;

namespace Tolvane.Services;

/// <summary>
/// The ids of the ad units at the ad network, and the keyword that is sent with each request. A store build sets its own ids.
/// The practice ads of the desktop version work with any id.
/// </summary>
public sealed class AdSettings : Asset
{
    public string testUnit = "test";
    public string keyword = "tolvane";
    public Dictionary<RewardAdPlacement, string> rewardedUnits = [];
    public Dictionary<InterstitialAdPlacement, string> interstitialUnits = [];
    public Dictionary<BannerAdPlacement, string> bannerUnits = [];
}

/// <summary>Returns the ad unit of a placement. A placement without a unit of its own gets the test unit.</summary>
public interface IAdUnitProvider<T>
{
    string GetAdUnitId(T placement);
}

public sealed class AdMobRewardedAdUnitProvider(AdSettings settings) : IAdUnitProvider<RewardAdPlacement>
{
    public string GetAdUnitId(RewardAdPlacement placement) => settings.rewardedUnits.GetValueOrDefault(placement, settings.testUnit);
}

public sealed class AdMobInterstitialAdUnitProvider(AdSettings settings) : IAdUnitProvider<InterstitialAdPlacement>
{
    public string GetAdUnitId(InterstitialAdPlacement placement) =>
        settings.interstitialUnits.GetValueOrDefault(placement, settings.testUnit);
}

public sealed class AdMobBannerAdUnitProvider(AdSettings settings) : IAdUnitProvider<BannerAdPlacement>
{
    public string GetAdUnitId(BannerAdPlacement placement) => settings.bannerUnits.GetValueOrDefault(placement, settings.testUnit);
}
