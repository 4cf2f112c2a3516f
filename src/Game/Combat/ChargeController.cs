using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Stages.Screens;

namespace Tolvane.Combat;

/// The bar over a fighter that gathers strength; it is ready when the bar is full.
public sealed class ChargeController : Component
{
    public const float requiredChargeDuration = 0.2f;

    public CharacterAction action = null!;
    public SceneNode? chargeBar;
    public Sprite? chargeFillImage;

    float chargedDuration, fullWidth;

    protected override void Awake() => fullWidth = chargeFillImage?.size?.X ?? 0;

    public void StartCharge() => chargedDuration = 0;
    public void EndCharge() => chargedDuration = 0;

    protected override void Update()
    {
        if (PauseButton.isPaused) return;
        var isShown = action.isCharging || action.isChargeReady;
        if (chargeBar != null) chargeBar.IsActive = isShown;
        if (!isShown) return;
        chargedDuration += Time.Delta;
        if (chargedDuration >= requiredChargeDuration) action.isChargeReady = true;
        if (chargeFillImage is { size: { } size } bar)
            bar.size = size with { X = fullWidth * Math.Clamp(chargedDuration / requiredChargeDuration, 0, 1) };
    }
}
