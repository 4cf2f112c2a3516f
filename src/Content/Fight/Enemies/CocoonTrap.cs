using Tolvane.Fight.Combat;
using Tolvane.Fight.Combat.CombatMechanics;
using Tolvane.Fight.Enemies;
using Tolvane.Fight.Stages;

namespace Tolvane.Content.Fight.Enemies;

/// <summary>
/// Counts as the attacker when a red cocoon of the stage explodes. An explosion needs an attacker for its damage, but no fighter has laid this
/// cocoon.
/// </summary>
sealed class CocoonTrap : Character
{
    public Pupa pupa;

    protected override void Start()
    {
        level = BaseStage.Current?.EnemyLevel ?? 1;
        ComputeBaseAttack();
        pupa.AttackInstance = new NonPlayerAttackProvider().GetAttack(this);
    }
}
