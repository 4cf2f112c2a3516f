namespace Tolvane.Fight.Enemies;

/// <summary>The decision loop of a manananggal's upper body. She flies, so her attack slots are never blocked.</summary>
public sealed class ManananggalUpperBodyEnemyController : EnemyController
{
    public override bool CanOccupyOccupyAttackSlot(int side) => true;
}
