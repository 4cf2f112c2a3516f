using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Enemies;
using Tolvane.Stages;

namespace Tolvane.Content.Enemies;

/// The bodiless attacker of an exploding cocoon that nobody laid. It has the stage's level.
sealed class CocoonTrap : Character
{
    public Pupa pupa = null!;

    protected override void Start()
    {
        level = BaseStage.Current?.EnemyLevel ?? 1;
        ComputeBaseAttack();
        pupa.AttackInstance = new NonPlayerAttackProvider().GetAttack(this);
    }
}
