namespace Tolvane.Enemies;

/// Relays the events that end the aiming and the bounce.
public sealed class ChargingEnemyAnimationController : EnemyAnimationController
{
    public void StartChargeMovement() => ((ChargingEnemyAction)characterAction).StartChargeMovement();
    public void BumpEnded() => ((ChargingEnemyAction)characterAction).Stun();
}
