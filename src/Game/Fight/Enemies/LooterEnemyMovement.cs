namespace Tolvane.Fight.Enemies;

/// <summary>Tells the looter's action when a run is over.</summary>
public sealed class LooterEnemyMovement : EnemyMovement
{
    public override void OnTargetDestinationReached()
    {
        base.OnTargetDestinationReached();
        ((LooterEnemyAction)action).OnDestinationReached();
    }
}
