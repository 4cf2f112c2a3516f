using Tolvane.Combat;
using Tolvane.Content.Fighters;

namespace Tolvane.Content.Enemies;

/// Data of moves that several kinds need.
static class Moves
{
    public static MultiAnimationClipModifier Stretches(FighterBody body, params string[] clips) =>
        new() { clips = [.. clips.Select(clip => new AnimationClipModifier { animationClip = body.Drawing.Clip(clip) })] };

    /// In whatever direction its owner has set before; without an end it is ended by him too.
    public static ContinuousMovementData Free(float speed, float seconds = 0) =>
        new() { speed = speed, hasOwnRotation = false, isTowardFacingDirection = false, autoEnd = seconds > 0, duration = seconds };
}
