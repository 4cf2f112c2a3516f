using Tolvane.Engine.Animation;

namespace Tolvane.Fight.Combat.Skills;

/// <summary>A skill that takes as long as one animation clip.</summary>
public sealed class AnimationSkill : CoolingDownSkill
{
    public AnimationClip? animationClip;
}
