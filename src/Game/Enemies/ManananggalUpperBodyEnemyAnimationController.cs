namespace Tolvane.Enemies;

/// She has no legs to run with.
public sealed class ManananggalUpperBodyEnemyAnimationController : EnemyAnimationController
{
    public override void SetToRunning() { }
}
