namespace Tolvane.Enemies;

/// Hears from the clips when the aim is taken, and when it has bounced back from what it ran into.
public sealed class ChargingEnemyAnimationController : EnemyAnimationController
{
    public void StartChargeMovement() => ((ChargingEnemyAction)characterAction).StartChargeMovement();
    public void BumpEnded() => ((ChargingEnemyAction)characterAction).Stun();
}
