using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Services;

/// <summary>Shows a button with the ad icon. Players who have bought the removal of this type of ads see the button without the icon.</summary>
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
