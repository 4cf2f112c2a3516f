namespace Tolvane.Enemies;

/// A flyer's attack slots are never blocked.
public sealed class ManananggalUpperBodyEnemyController : EnemyController
{
    public override bool CanOccupyOccupyAttackSlot(int side) => true;
}
