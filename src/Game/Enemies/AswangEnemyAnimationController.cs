namespace Tolvane.Enemies;

/// Relays the clip's event that starts the lunge.
public sealed class AswangEnemyAnimationController : EnemyAnimationController
{
    public void BeginLunge() => ((AswangAction)characterAction).BeginLunge();
}
