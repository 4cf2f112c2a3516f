using Tolvane.Core;
using Tolvane.Core.GameEventSystem;
using Tolvane.Core.Helpers;
using Tolvane.Stages;

namespace Tolvane.Enemies;

/// Being thrown off its feet, getting up again, and dying.
public partial class EnemyAction
{
    /// Heavy armour keeps the living on the ground.
    public override void KnockUp(BezierCurve knockUpCurve)
    {
        if (character.hpVital.current > 0 && fragmentArmorLevel >= 2 && fragmentArmorCount > 0) return;
        EndCharge();
        movement.EndDash();
        EndBlock();
        if (isGrabbed) ReleaseFromGrab();
        base.KnockUp(knockUpCurve);
    }

    public override void Thrown() => movement.EndTargetMovementDestination();

    public override void Down(bool isAbsolute)
    {
        if (isDead) return;
        attackTimer = 0;
        EndCharge();
        movement.EndDash();
        EndBlock();
        if (isGrabbed) ReleaseFromGrab();
        downTimer = actionClips.mDownClip.GetDesiredDuration();
        animationController.TriggerDown();
        RaiseDown();
    }

    public override void UpdateDownTimer()
    {
        if (downTimer <= 0) return;
        downTimer -= Time.Delta;
        if (downTimer <= 0 && !isDead) OnDownTimerEnd();
    }

    public override void UpdateThrownTimer()
    {
        if (thrownTimer <= 0) return;
        thrownTimer -= Time.Delta;
        if (thrownTimer <= 0 && !isDead) GetUp();
    }

    public override void OnDownTimerEnd()
    {
        DecideGetUp();
        if (hitToDownCount <= 0) hitToDownCount = battleStats.maxAttackToDown;
    }

    /// Only on the hardest level they have more in mind than standing up.
    public virtual void DecideGetUp()
    {
        var roll = GameManager.instance?.stageDifficulty == StageInfo.Difficulty.HARD ? App.Dice.Share() : 1;
        if (roll < jumpBackChance) JumpBack();
        else if (roll < jumpBackChance + getUpAttackChance) DoGetUpThenAttack();
        else GetUp();
    }

    public override void GetUp()
    {
        RiseFor(actionClips.getUpClip?.Length ?? 0);
        animationController.TriggerGetUp();
        base.GetUp();
    }

    public override void JumpBack()
    {
        RiseFor(actionClips.jumpBackClip?.Length ?? 0);
        movement.JumpBack();
    }

    /// Busy and untouchable for that long, and with fresh strength afterwards.
    void RiseFor(float seconds)
    {
        attackTimer = seconds;
        SetInvulnerableTimer(seconds);
        juggleCount = battleStats.juggleCount;
        RestoreArmor();
    }

    public virtual void DoGetUpThenAttack()
    {
        SetInvulnerableTimer(actionClips.getUpClip?.Length ?? 0);
        QueGetUpAttack();
        GetUp();
    }

    /// The clip says when it stands.
    public void QueGetUpAttack()
    {
        OnGetUpCallback -= GetUpAttack;
        OnGetUpCallback += GetUpAttack;
    }

    public virtual void GetUpAttack()
    {
        OnGetUpCallback -= GetUpAttack;
        if (actionClips.attackClips is [var first, ..]) SetInvulnerableTimer(first.Length);
        Attack();
    }

    /// Falls first: the clip of its death is played where it lands, and switches it off at its end.
    public override void OnDeath()
    {
        if (isDead) return;
        if (isGrabbed) ReleaseFromGrab();
        character.DropCoins();
        KnockUp(knockUpDefault);
        character.hitBox.Enabled = false;
        GameEventManager.OnCharacterDeath(character);
        OnBossDeath();
        base.OnDeath();
        // Also behind the game-over panel: after a revival nobody could end an enemy that had not died.
        isDead = true;
        if (isFrozen) ThawImmediate();
    }

    public virtual void OnBossDeath() { }

    /// Of those who are made immortal: they lie there untouchable, and nobody hears of a death.
    protected void FallWithoutDying()
    {
        if (isGrabbed) ReleaseFromGrab();
        KnockUp(knockUpDefault);
        character.hitBox.Enabled = false;
        if (isFrozen) ThawImmediate();
    }

    /// With all their strength.
    protected void RiseAgain()
    {
        if (character.hpVital.current > 0) return;
        character.hpVital.Add(character.hpVital.total);
        character.hitBox.Enabled = true;
        if (controller != null) controller.hasControl = true;
    }
}
