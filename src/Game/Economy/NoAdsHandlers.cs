using Tolvane.Core;
using Tolvane.Tutorial;

namespace Tolvane.Economy;

/// Whether interstitial ads are switched off for the player.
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
