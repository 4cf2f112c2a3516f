namespace Tolvane.Enemies;

/// Steals coins off the floor.
public class LooterEnemyAction : EnemyAction
{
    public int StolenCoins { get; private set; }

    public void PickUpCoin(int amount) => StolenCoins += amount;
}
