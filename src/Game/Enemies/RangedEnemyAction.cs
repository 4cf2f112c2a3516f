using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Combat.Skills;
using Tolvane.Engine;

namespace Tolvane.Enemies;

/// Keeps away and shoots.
public sealed class RangedEnemyAction : EnemyAction
{
    /// The template of its shots.
    public HorizontalProjectile horizontalProjectile = null!;

    public IAttack? AttackInstance { get; set; }

    public override bool CanUseSpecialAttack() => false;

    public override void Attack()
    {
        AttackInstance ??= new NonPlayerAttackProvider().GetAttack(character);
        base.Attack();
    }

    /// The shot carries its own blow.
    public override void DoAttack(AttackHitValues attackHitValues)
    {
        var shot = horizontalProjectile.Copy(Stages.Section.activeSection?.Node, Node.WorldPosition);
        (shot.AttackInstance, shot.isFlipped, shot.sourceCharacter) = (AttackInstance, character.isFlipped, character);
        shot.Node.IsActive = true;
    }
}
