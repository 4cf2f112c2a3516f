using Tolvane.Combat;

namespace Tolvane.Enemies;

/// A street thug: begins with any of his blows and has nothing else in store.
public sealed class SigaAction : EnemyAction
{
    public override bool CanUseSpecialAttack() => false;

    public override void Attack()
    {
        AttackCounter = App.Dice.Whole(0, actionClips.attackClips.Length);
        base.Attack();
    }

    /// His blows hurt and are seen and heard, but break nothing off.
    public override HitBox.HitResult TryHit(
        HitBox? hitBox, AttackHitValues attackHitValues, HitBox.HitProperties hitProperties, bool cantKnockUp) =>
        base.TryHit(hitBox, attackHitValues, hitProperties, cantKnockUp: true);
}
