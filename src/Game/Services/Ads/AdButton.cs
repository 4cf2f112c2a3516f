using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Services;

/// Switches a button between its look with the ad mark and the one for players who have bought that kind of ad away.
public sealed class AdButton : Component
{
    public AdType _adType;
    public SceneNode? _withAdDisplay, _noAdDisplay;

    protected override void Start() => UpdateDisplay();

    public void UpdateDisplay()
    {
        var hasAd = _adType switch
        {
            AdType.Rewarded => !GlobalSettings.NoRewardedAds,
            AdType.Interstitial => !GlobalSettings.NoAds,
            _ => true,
        };
        _withAdDisplay?.IsActive = hasAd;
        _noAdDisplay?.IsActive = !hasAd;
    }
}
