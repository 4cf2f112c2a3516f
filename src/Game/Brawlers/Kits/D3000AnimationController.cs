using Tolvane.Combat;

namespace Tolvane.Brawlers.Kits;

/// D3000 has no kit of its own, so its driver times the burst by the clips.
public sealed class D3000AnimationController : BrawlerAnimationController
{
    public MultiAnimationClipModifier specialAttackClips = new();

    protected override void Awake()
    {
        base.Awake();
        playerAction!.OnSpecialAttackHandler += TimeBurst;
    }

    void TimeBurst()
    {
        var seconds = specialAttackClips.GetModifiedLength();
        characterAction.ResetEndSpecial(specialAttackClips.GetModifiedLength(0, 2));
        characterAction.SetAttackTimer(seconds);
        characterAction.SetInvulnerableTimer(seconds);
    }
}
