using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Enemies;
using Tolvane.Engine;

namespace Tolvane.Content.Enemies;

/// Gives an exploding cocoon that nobody laid the attack of a hazard.
sealed class CocoonTrap : Component
{
    public Pupa pupa = null!;
    public Character attacker = null!;

    protected override void Start() => pupa.AttackInstance = new NonPlayerAttackProvider().GetAttack(attacker);
}
