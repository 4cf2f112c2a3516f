using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Names the movement keys at the start of a battle, in the corner opposite the buttons. Leaves once the player has steered.
sealed class KeyHint : Component
{
    const float LongestStay = 6, StayAfterSteering = 1.5f, FadeSeconds = 0.3f;

    public SteeredByKeys steering = null!;

    float secondsLeft = LongestStay;

    protected override void Update()
    {
        secondsLeft -= Time.RealDelta;
        if (steering.Direction != default) secondsLeft = MathF.Min(secondsLeft, StayAfterSteering);
        Get<CanvasGroup>().alpha = Math.Clamp(secondsLeft / FadeSeconds, 0, 1);
        Node.IsActive = secondsLeft > 0;
        var isLeft = BattleScreenMenu.instance is { IsAlignedRight: true };
        var rect = Node.Rect!;
        rect.Anchor = new(isLeft ? 0 : 1, 0);
        // An upright window has no room beside the buttons.
        rect.AnchoredPosition = new((rect.Size.X / 2 + 14) * (isLeft ? 1 : -1), App.Screen.IsUpright ? 260 : 32);
    }
}
