using System.Numerics;
using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Combat.Skills;
using Tolvane.Engine;

namespace Tolvane.Brawlers.Kits;

/// Viraz throws a fan with her charge and lets a whirlwind loose with her burst.
public sealed class VirazAction : PlayerAction
{
    public MultiAnimationClipModifier mClipSpecialAttack = new();

    /// Templates.
    public VirazFanAccelerated fan = null!, twister = null!;

    public override void StartSpecial()
    {
        overrideCanChangeFacing = true;
        Cancel(EndSpecial);
        Call(EndSpecial, mClipSpecialAttack.GetModifiedLength(0, 2));
        attackTimer = mClipSpecialAttack.GetModifiedLength();
        base.StartSpecial();
    }

    public void LaunchFan() => Launch(fan, ChargeAttackInstance);
    public void CreateTwister() => Launch(twister, BurstAttackInstance);

    void Launch(VirazFanAccelerated template, IAttack attack)
    {
        var forward = new Vector2(character.isFlipped ? -1 : 1, 0);
        var flying = template.Copy(at: Node.WorldPosition + forward);
        (flying.casterCharacter, flying.AttackInstance, flying.DamagePipeline) = (character, attack, new DefaultDamagePipeline(character));
        flying.Node.IsActive = true;
        flying.Launch(forward);
    }
}

public sealed class VirazAnimationController : BrawlerAnimationController
{
    public void LaunchFan() => (characterAction as VirazAction)?.LaunchFan();
    public void CreateTwister() => (characterAction as VirazAction)?.CreateTwister();
}
