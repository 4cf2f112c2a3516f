namespace Tolvane.Enemies;

/// Up there is always room beside the target.
public sealed class ManananggalUpperBodyEnemyController : EnemyController
{
    public override bool CanOccupyOccupyAttackSlot(int side) => true;
}
