namespace Tolvane.Enemies;

/// Tells the looter's action when a run is over.
public sealed class LooterEnemyMovement : EnemyMovement
{
    public override void OnTargetDestinationReached()
    {
        base.OnTargetDestinationReached();
        ((LooterEnemyAction)action).OnDestinationReached();
    }
}
