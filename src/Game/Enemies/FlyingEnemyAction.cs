using Tolvane.Combat;

namespace Tolvane.Enemies;

/// Its basic attack is a take-off, its special a strike from the air that lands it again. `isCharging` means in flight.
public sealed class FlyingEnemyAction : EnemyAction
{
    const float RestAfterLanding = 0.2f;

    public override bool CanAttack() => !isCharging && base.CanAttack();
    public override bool CanUseSpecialAttack() => isCharging && base.CanUseSpecialAttack();
    public override bool IsInAttackRange(Character target) => !isCharging;

    public override void Attack()
    {
        attackTimer = movement.jumpClip!.Length;
        AttackType = AttackType.BASIC;
        isCharging = true;
        animationController.TriggerJump();
        animationController.SetHasItem(true);
    }

    /// A take-off strikes nobody, so nothing warns of it.
    public override void DoGetUpThenAttack()
    {
        base.DoGetUpThenAttack();
        getUpWarning.IsActive = false;
    }

    /// Whatever ends the flight also folds the wings.
    public override void EndCharge()
    {
        base.EndCharge();
        animationController.SetHasItem(false);
    }

    public override void StartSpecial()
    {
        base.StartSpecial();
        attackTimer = specialAttackAnimation.GetModifiedLength(0, 2);
        ResetEndSpecial(attackTimer);
    }

    public override void EndSpecial()
    {
        attackTimer = specialAttackAnimation.clips[2].GetDesiredDuration() + RestAfterLanding;
        base.EndSpecial();
    }

    public override HitBox.HitResult TryHit(
        HitBox? hitBox, AttackHitValues attackHitValues, HitBox.HitProperties hitProperties, bool cantKnockUp)
    {
        var result = base.TryHit(hitBox, attackHitValues, hitProperties, cantKnockUp: false);
        if (result.isHit) hitBox!.character?.action.KnockUp(knockUpDefault);
        return result;
    }

    public override void OnBeingHit(HitBox.HitResult hitResult, HitBox.HitProperties hitProperties, OnHitEffect? onHitEffect, bool doFlinch)
    {
        animationController.SetHasItem(false);
        if (doFlinch) BreakOffSpecial();
        base.OnBeingHit(hitResult, hitProperties, onHitEffect, doFlinch);
    }
}
