using Tolvane.Combat;
using Tolvane.Content.Fighters;

namespace Tolvane.Content.Enemies;

/// Data of moves that several kinds need.
static class Moves
{
    public static MultiAnimationClipModifier Stretches(FighterBody body, params string[] clips) =>
        new() { clips = [.. clips.Select(clip => new AnimationClipModifier { animationClip = body.Drawing.Clip(clip) })] };

    /// A movement in the direction that its owner sets. With 0 seconds the owner also has to stop it.
    public static ContinuousMovementData Free(float speed, float seconds = 0) =>
        new() { speed = speed, hasOwnRotation = false, isTowardFacingDirection = false, autoEnd = seconds > 0, duration = seconds };
}
