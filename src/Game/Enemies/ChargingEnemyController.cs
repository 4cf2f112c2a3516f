namespace Tolvane.Enemies;

/// Decides nothing while it runs or sways.
public sealed class ChargingEnemyController : EnemyController
{
    public override bool CanDecide() =>
        base.CanDecide() && !enemyAction.isCharging && !enemyAction.isAttacking && enemyAction is not ChargingEnemyAction { isStunned: true };
}
