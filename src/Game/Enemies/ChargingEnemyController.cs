namespace Tolvane.Enemies;

/// Decides nothing while it runs or sways.
public sealed class ChargingEnemyController : EnemyController
{
    public override bool CanDecide() =>
        base.CanDecide() && enemyAction is { isCharging: false, isAttacking: false } and not ChargingEnemyAction { isStunned: true };
}
