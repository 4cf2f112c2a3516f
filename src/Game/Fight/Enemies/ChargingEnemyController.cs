namespace Tolvane.Fight.Enemies;

/// <summary>The decision loop of an enemy that charges. It takes no decisions while the enemy charges or is stunned.</summary>
public sealed class ChargingEnemyController : EnemyController
{
    public override bool CanDecide() =>
        base.CanDecide() && enemyAction is { isCharging: false, isAttacking: false } and not ChargingEnemyAction { isStunned: true };
}
