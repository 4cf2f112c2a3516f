namespace Tolvane.Enemies;

/// Takes no decisions while it charges or is stunned.
public sealed class ChargingEnemyController : EnemyController
{
    public override bool CanDecide() =>
        base.CanDecide() && enemyAction is { isCharging: false, isAttacking: false } and not ChargingEnemyAction { isStunned: true };
}
