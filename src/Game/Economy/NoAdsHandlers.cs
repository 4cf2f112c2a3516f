using Tolvane.Core;
using Tolvane.Tutorial;

namespace Tolvane.Economy;

/// Whether the player is spared the ads that come by themselves.
public sealed class NoInterstitialAdsHandler
{
    public bool Handle() => NoAdProductHandler.HasPurchasedNoAds();
}

/// Whether rewards that cost an ad are given without one.
public sealed class NoRewardedAdsHandler
{
    public bool Handle() => NoAdProductHandler.HasPurchasedNoAds();
}

public static class NoAdProductHandler
{
    public static bool HasPurchasedNoAds() => VariableManager.IsSet(GlobalConstants.NO_ADS_VARIABLE);
}
