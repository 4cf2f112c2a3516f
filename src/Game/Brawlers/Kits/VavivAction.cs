using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Progression.Stats;
using Tolvane.Stages;

namespace Tolvane.Brawlers.Kits;

/// Vaviv holds her charge through three levels while it drains stamina. The player steers her jump attack and her burst.
public sealed class VavivAction : PlayerAction
{
    public const int TopLevel = 3;

    /// The attack timer while she holds a charge, and how often it is set again.
    const float HeldAttackSeconds = 2, HoldInterval = 1;

    /// Seconds for a level and for a stamina tick, and the stamina that a level costs.
    public float _chargingDuration = 0.5f, _chargeDrainSpeed = 0.1f;
    public int _totalStaminaDrain = 25;

    public MultiAnimationClipModifier mClipSpecialAttack = new();

    /// Only their speeds are used.
    public ContinuousMovementData specialAttackMovementData = null!, jumpAttackMovementData = null!;

    /// How full the newest level is, and the level.
    public event Action<float, int>? onCharging;
    public event Action? onChargingTick, onChargeCount, onChargeAtk, onChargeCancelled;

    float _burstDuration, _originalRunningSpeed;
    bool hasMoveSpeed;

    public int ChargeCount { get; private set; }

    bool IsInBurst => _burstDuration > 0;

    public override void AddStart()
    {
        onChargeCount += OnCharge;
        onChargingTick += Drain;
        movement.onDodgeRoll += EndCharge;
        base.AddStart();
    }

    // The charge

    public void InitChargeAtk()
    {
        SetChargeCount(0);
        EndBlock();
        movement.EndDash();
        movement.Idle();
        attackTimer = HeldAttackSeconds;
        AttackType = AttackType.CHARGE;
        isCharging = true;
        animationController.StartCharge();
        CallRepeatedly(KeepAttackTimer, after: 0, HoldInterval);
        StartRoutine(Charging());
    }

    public void SetChargeCount(int count)
    {
        ChargeCount = count;
        animationController.animator.Set("charge count", count);
    }

    public void KeepAttackTimer()
    {
        if (!isSpecialAttackMode) attackTimer = HeldAttackSeconds;
    }

    IEnumerator<Wait> Charging()
    {
        var tickTimer = 0f;
        var levelTimer = 0f;
        onChargeCount?.Invoke();
        onCharging?.Invoke(0, ChargeCount);
        while (isCharging)
        {
            yield return Wait.EndOfFrame;
            // Fired during a burst's cut-in, the attack would keep the burst from starting.
            if (isSpecialAttackMode || BaseStage.IsFightOver) EndCharge();
            if (!isCharging || BattlePause.IsOn || isFrozen) continue;
            onCharging?.Invoke(levelTimer / _chargingDuration, ChargeCount);
            if (HasElapsed(ref tickTimer, _chargeDrainSpeed)) onChargingTick?.Invoke();
            if (isCharging && HasElapsed(ref levelTimer, _chargingDuration)) onChargeCount?.Invoke();
        }
    }

    bool HasElapsed(ref float timer, float span)
    {
        timer += Time.Delta;
        if (timer < span) return false;
        timer -= span;
        return true;
    }

    public void OnCharge()
    {
        if (ChargeCount >= TopLevel)
        {
            ChargeAttack();
            return;
        }
        SetChargeCount(ChargeCount + 1);
        SetSuperArmor(1, 2, isUpdate: false);
    }

    public void Drain()
    {
        var cost = Math.Max(0, (int)((1 - player.chargeCostReduction) * _totalStaminaDrain / (_chargingDuration / _chargeDrainSpeed)));
        if (player.staminaVital.current >= cost) player.staminaVital.Consume(cost);
        else ChargeAttack();
    }

    public override void ChargeAttack()
    {
        if (!isCharging) return;
        StopCharging();
        overrideCanChangeFacing = false;
        animationController.EndCharge();
        base.ChargeAttack();
        onChargeAtk?.Invoke();
    }

    public override void EndCharge()
    {
        // The timer that held her must not outlast a charge that was broken off.
        if (isCharging && AttackType == AttackType.CHARGE) attackTimer = 0;
        StopCharging();
        base.EndCharge();
        onChargeCancelled?.Invoke();
    }

    void StopCharging()
    {
        // Running ends the charge on every frame.
        if (!isCharging) return;
        isCharging = false;
        StopRoutines(Charging);
        Cancel(KeepAttackTimer);
    }

    // Moves with a speed of their own

    public override void JumpAttack()
    {
        UseSpeedOf(jumpAttackMovementData);
        base.JumpAttack();
        Call(ResetSpeed, (actionClips.jumpAttackClip?.Length ?? 0) / character.GetAttackSpeed());
    }

    public override void StartSpecial()
    {
        UseSpeedOf(specialAttackMovementData);
        _burstDuration = mClipSpecialAttack.GetModifiedLength();
        ResetEndSpecial(_burstDuration);
        attackTimer = mClipSpecialAttack.GetModifiedLength(0, 1);
        SetInvulnerableTimer(_burstDuration);
        base.StartSpecial();
        overrideCanChangeFacing = false;
    }

    public override void EndSpecial()
    {
        overrideCanChangeFacing = true;
        _burstDuration = 0;
        ResetSpeed();
        base.EndSpecial();
    }

    /// A move that begins during another must not remember that one's speed as her own.
    void UseSpeedOf(ContinuousMovementData move)
    {
        Cancel(ResetSpeed);
        if (!hasMoveSpeed) SetOriginalSpeed(movement.runningSpeed);
        hasMoveSpeed = true;
        SetNewMovespeed(move.speed);
    }

    public void ResetSpeed()
    {
        if (hasMoveSpeed) SetNewMovespeed(_originalRunningSpeed);
        hasMoveSpeed = false;
    }

    public void SetOriginalSpeed(float speed) => _originalRunningSpeed = speed;

    public void SetNewMovespeed(float speed)
    {
        movement.runningSpeed = speed;
        Publish(new PlayerStatCalculationSignal(ComputationStat.M_SPEED));
    }

    public override bool CanJump() => !IsInBurst;
    public override bool CanJumpAttack() => !IsInBurst;
    public override bool CanCharge() => !IsInBurst;
    public override bool CanDash() => !IsInBurst && base.CanDash();
    public override bool CanAttack() => !IsInBurst && base.CanAttack();

    // Not used by the game itself

    public void SetCanChangeFacing(bool canChange) => overrideCanChangeFacing = canChange;
    public void SetBurstDuration(float seconds) => _burstDuration = seconds;
}

/// Vaviv can be steered in the air.
public sealed class VavivMovement : PlayerMovement
{
    bool wasAirborne;

    public override bool CanMove() => (!action.isAttacking || action.AttackType == AttackType.JUMP)
        && !action.isFlinching && !action.isDown && !action.isDead && !action.isGrabbed;

    /// A stick let go in the air stops nobody, so landing ends the run. One that is still held starts it again.
    public override void ImportantUpdate()
    {
        base.ImportantUpdate();
        if (wasAirborne && !isAirborne && movementState != MovementState.IDLE) Idle();
        wasAirborne = isAirborne;
    }
}
