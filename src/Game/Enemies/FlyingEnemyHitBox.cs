using Tolvane.Combat;

namespace Tolvane.Enemies;

/// Only jump attacks reach a flyer in flight.
public sealed class FlyingEnemyHitBox : HitBox
{
    public override HitResult ReceiveDamage(HitProperties hitProperties, bool willFlinch, bool willKnockUp) =>
        character!.action.isCharging && hitProperties.attackType != AttackType.JUMP
            ? new() { target = this }
            : base.ReceiveDamage(hitProperties, willFlinch, willKnockUp: true);
}
