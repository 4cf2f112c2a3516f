using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Content.Interface;

/// The video sign of a button. Who has bought the adverts away sees the label alone, in the middle.
sealed class AdSign : Component
{
    const float Margin = 16;

    public SceneNode sign = null!, label = null!;
    public float width;

    protected override void OnEnable()
    {
        sign.IsActive = !GlobalSettings.NoRewardedAds;
        label.Inset(sign.IsActive ? width : Margin, 0, Margin, 0);
    }
}
