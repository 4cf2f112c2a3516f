using Tolvane.Combat;
using Tolvane.Engine.Puppets;

namespace Tolvane.Enemies;

/// The animation driver of enemies.
public class EnemyAnimationController : AnimationController
{
    public EnemyAction enemyAction => (EnemyAction)characterAction;

    protected override void LateUpdate()
    {
        UpdateBlinking();
        UpdateStatusIcon();
        // Armour shines, so that everybody can see why a blow does not stop its wearer.
        spriteOutline?.Show(Condition.Armoured, characterAction is { fragmentArmorCount: > 0, isDead: false });
    }
}
