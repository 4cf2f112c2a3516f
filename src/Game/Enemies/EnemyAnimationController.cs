using Tolvane.Combat;

namespace Tolvane.Enemies;

/// The animation driver of enemies.
public class EnemyAnimationController : AnimationController
{
    public EnemyAction enemyAction => (EnemyAction)characterAction;

    protected override void LateUpdate()
    {
        UpdateBlinking();
        UpdateStatusIcon();
    }
}
