using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Enemies;
using Tolvane.Stages;

namespace Tolvane.Content.Enemies;

/// <summary>
/// Counts as the attacker when a red cocoon of the stage explodes. An explosion needs an attacker for its damage, but no fighter has laid this
/// cocoon.
/// </summary>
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
