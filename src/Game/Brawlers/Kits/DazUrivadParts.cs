using System.Numerics;
using Tolvane.Combat;

namespace Tolvane.Brawlers.Kits;

/// The driver of either body.
public sealed class DazUrivadAnimationController : BrawlerAnimationController
{
    public DazUrivadAction dazUrivadAction => (DazUrivadAction)characterAction;

    public void ToRageMode() => dazUrivadAction.ChangeCharacter(true);

    /// A burst that is used during the rage plays this body's special too, and renews the rage.
    public void ToNormalMode() => dazUrivadAction.ChangeCharacter(toRage: dazUrivadAction.isOnBurst);

    public void TryGrabEnemy() => dazUrivadAction.TryGrabEnemy();
    public void Bump() => dazUrivadAction.OnBump();

    /// The rage armour has no count.
    public override void OnArmorChange(int level, int count)
    {
        base.OnArmorChange(level, count);
        if (dazUrivadAction.isOnBurst) ShowCount(0);
    }
}

public sealed class DazUrivadMovement : PlayerMovement
{
    public DazUrivadAnimationController rageAnimationController = null!;

    public override void Run(Vector2 direction)
    {
        base.Run(direction);
        rageAnimationController.SetToRunning();
    }

    public override void Idle()
    {
        base.Idle();
        rageAnimationController.SetToIdle();
    }

    public override void Jump()
    {
        if (animationController.Node.IsActive) base.Jump();
    }

    public override void DodgeRoll()
    {
        if (!animationController.Node.IsActive) return;
        rageAnimationController.dazUrivadAction.ReleaseGrab();
        base.DodgeRoll();
    }
}

/// During the rage no single hit takes the last hit point.
public sealed class DazUrivadHitBox : HitBox
{
    public DazUrivadAction dazUrivadAction => (DazUrivadAction)character!.action;

    public override HitResult ReceiveDamage(HitProperties hitProperties, bool willFlinch, bool willKnockUp)
    {
        if (dazUrivadAction.isOnBurst)
            hitProperties.damage.damage = Math.Clamp(hitProperties.damage.damage, 0, Math.Max(0, character!.hpVital.currentInt - 1));
        return base.ReceiveDamage(hitProperties, willFlinch, willKnockUp: true);
    }
}
