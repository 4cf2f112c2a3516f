using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Perks;

/// Covers a panel that opens in the middle of a fight until the player has stopped tapping.
sealed class TapGuard : Component
{
    const float QuietSeconds = 0.45f;

    public SceneNode cover = null!;

    float quietFor;

    public static SceneNode Build()
    {
        var guard = new TapGuard();
        return Ui.Layer(guard).Named("tap guard").Holding(Ui.Layer(new Image()).Bind(out guard.cover));
    }

    protected override void OnEnable()
    {
        quietFor = 0;
        cover.IsActive = true;
    }

    protected override void Update()
    {
        if (!cover.IsActive) return;
        quietFor = IsTapping(App.Input) ? 0 : quietFor + Time.RealDelta;
        cover.IsActive = quietFor < QuietSeconds;
    }

    /// A thumb that merely rests on the stick is no tap.
    public static bool IsTapping(Inputs input)
    {
        for (var i = 0; i < input.Fingers.Count; i++)
            if (input.Fingers[i] is { IsFromKeys: false, Phase: FingerPhase.Began or FingerPhase.Ended }) return true;
        return false;
    }
}
