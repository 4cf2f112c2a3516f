using Tolvane.Engine.Animation;

namespace Tolvane.Combat.Skills;

/// A skill whose owner times the move by one clip.
public sealed class AnimationSkill : CoolingDownSkill
{
    public AnimationClip? animationClip;
}
