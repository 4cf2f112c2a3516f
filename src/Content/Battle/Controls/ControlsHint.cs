using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Keeps the hint in the corner opposite the buttons, and fades it out once the player has steered.
sealed class ControlsHint : Component
{
    const float LongestStay = 8, StayAfterSteering = 1.5f, FadeSeconds = 0.3f;

    float secondsLeft = LongestStay;

    static bool IsSteering => PlayerCharacterContainer.currentPlayer?.GetController()?.recorder.GetMovementTouchRecord().id >= 0;

    protected override void Update()
    {
        // Nobody sees it while they talk before the fight.
        if (!BattlePause.IsOn && !StageModel.Current.PausePlayers) secondsLeft -= Time.RealDelta;
        if (IsSteering) secondsLeft = MathF.Min(secondsLeft, StayAfterSteering);
        // The prompt needs the same corner, and the prologue has prompts of its own.
        if (GesturePrompt.Instance is { prompt.IsActive: true } || GameManager.GetSelectedStageInfo() is { isTutorial: true }) secondsLeft = 0;
        Get<CanvasGroup>().alpha = Math.Clamp(secondsLeft / FadeSeconds, 0, 1);
        Node.IsActive = secondsLeft > 0;
        var isLeft = BattleScreenMenu.instance is { IsAlignedRight: true };
        var rect = Node.Rect!;
        var offset = rect.Size / 2 + new Vector2(14, App.Screen.IsUpright ? 120 : 12);
        rect.Anchor = new(isLeft ? 0 : 1, 0);
        rect.AnchoredPosition = offset with { X = isLeft ? offset.X : -offset.X };
    }
}
