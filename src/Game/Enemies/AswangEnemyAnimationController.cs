namespace Tolvane.Enemies;

/// Hears from the clip when she leaps.
public sealed class AswangEnemyAnimationController : EnemyAnimationController
{
    public void BeginLunge() => ((AswangAction)characterAction).BeginLunge();
}
