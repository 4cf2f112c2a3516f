using System.Numerics;
using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine;

namespace Tolvane.Enemies;

/// A mountain with one slow, armoured blow, which throws up everybody in its way, friend or foe.
public sealed class TankyAction : EnemyAction
{
    const int ArmorLevel = 1;

    static readonly string[] Struck = [GlobalConstants.PLAYER_TAG, GlobalConstants.ENEMY_TAG];

    /// The flight of all it hits.
    public BezierCurve knockUpCurve = new();

    /// Seconds from the start in which nothing makes it turn round.
    public float sturdyDuration;

    /// Hits that its armour takes during the blow.
    public int superArmorOnAttack = 2;

    int _armorLevelOnEnd, _maxArmorOnEnd;

    protected override void Update()
    {
        base.Update();
        if (sturdyDuration <= 0) return;
        sturdyDuration -= Time.Delta;
        if (sturdyDuration > 0) return;
        sturdyDuration = 0;
        RemoveFragmentArmor();
    }

    public override bool CanBeGrabbed() => sturdyLevel == 0;

    public override void FaceTransform(SceneNode? target)
    {
        if (sturdyDuration <= 0) base.FaceTransform(target);
    }

    public override void Attack() => StartSpecial();

    public override void GetUpAttack()
    {
        OnGetUpCallback -= GetUpAttack;
        SetInvulnerableTimer(specialAttackAnimation.GetModifiedLength());
        Attack();
    }

    public override void StartSpecial()
    {
        ResetEndSpecial(specialAttackAnimation);
        attackTimer = specialAttackAnimation.GetModifiedLength();
        (_armorLevelOnEnd, _maxArmorOnEnd) = (fragmentArmorLevel, fragmentArmorCount);
        SetSuperArmor(ArmorLevel, superArmorOnAttack, isUpdate: false);
        BeginSpecialClip();
    }

    public override void EndSpecial()
    {
        RecountSuperArmor();
        base.EndSpecial();
    }

    public override void CancelSpecial()
    {
        RecountSuperArmor();
        base.CancelSpecial();
    }

    /// Back to the armour from before the blow, as far as it was not struck off.
    public void RecountSuperArmor() => SetSuperArmor(_armorLevelOnEnd, Math.Clamp(fragmentArmorCount, 0, _maxArmorOnEnd), isUpdate: false);

    public override void OnFlinch()
    {
        BreakOffSpecial();
        base.OnFlinch();
    }

    public override void OnKnockUp()
    {
        BreakOffSpecial();
        base.OnKnockUp();
    }

    public override void Down(bool isAbsolute)
    {
        if (sturdyLevel >= 2 && !isAbsolute) return;
        BreakOffSpecial();
        base.Down(isAbsolute);
    }

    public override void DoAttack(AttackHitValues attackHitValues)
    {
        var inReach = HitBox.GetHitBoxes(
            attackHitValues, Vector2.Zero, character, includeSelf: false, includeBlocking: true, canHitUnhittable: false);
        var struck = HitBox.GetHitBoxesWithParentTags(Struck, inReach, [character.hitBox]);
        HitTargets(struck, attackHitValues, GetHitProperties(attackHitValues));
    }

    public override HitBox.HitResult TryHit(
        HitBox? hitBox, AttackHitValues attackHitValues, HitBox.HitProperties hitProperties, bool cantKnockUp)
    {
        if (hitBox?.character?.action is EnemyAction { isSafeFromFriends: true }) return default;
        var result = base.TryHit(hitBox, attackHitValues, hitProperties, cantKnockUp: false);
        if (result.isHit) hitBox!.character?.action.KnockUp(knockUpCurve);
        return result;
    }
}
