using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Enemies;

/// Aims, lunges and holds the player until he taps free, she is hit, or she dies. Whatever ends the hold
/// passes through EndGrab, which gives the player his controls back.
public sealed class AswangAction : AimingEnemyAction
{
    const int ArmorLevel = 2;
    const float AtGoal = 0.1f, TimeAfterMiss = 0.5f, Busy = 1;

    static readonly Vector2 HoldOffset = new(0.6f, -0.25f);

    /// A target in this box during the lunge is grabbed.
    public AttackHitValues scratchRangeCheck = null!;
    public int requiredTapCount = 5;
    public int grabArmor = 2;

    /// Over the head of whoever she holds.
    public SceneNode? tapPrompt;
    public float shakeDuration = 0.3f, shakeAmount = 0.04f;
    public bool isImmortal;

    /// Shared by all aswangs, so the direction is set on the movement instead.
    public ContinuousMovementData chargeMovement = new();

    Vector2 chargeStartPos, chargeTargetPos, holdPlace;
    Player? grabTarget, held;
    int tapRequired;

    AswangEnemyController? mind => controller as AswangEnemyController;

    public override void AddStart()
    {
        base.AddStart();
        movement.OnObstacleCollided += OnCollided;
        if (tapPrompt != null) tapPrompt.IsActive = false;
    }

    protected override void OnDisable()
    {
        EndGrab();
        base.OnDisable();
    }

    protected override void Update()
    {
        base.Update();
        if (!hasGrab) return;
        attackTimer = Busy;
        if (held is not { action.isDead: false } || !held.Node.IsActiveInTree) EndGrab();
        // The others push him about.
        else held.Node.WorldPosition = holdPlace;
    }

    bool isTargetFree =>
        controller?.targetCharacter is { } target && target.Alive() && !target.action.isGrabbed && target.CanBeHit(false, false);

    public override bool CanAttack() => !isSpecialAttackMode && base.CanAttack() && isTargetFree;
    public override bool CanUseSpecialAttack() => specialAttackCount > 0 && CanAttack();

    public bool IsInRange(Character target, AttackHitValues hitValues) => Reaches(target, hitValues);

    // Aiming

    public override void StartSpecial()
    {
        base.StartSpecial();
        attackTimer = actionClips.chargeAttackClip!.Length;
        SetSuperArmor(ArmorLevel, grabArmor, isUpdate: false);
        grabTarget = controller?.targetCharacter as Player;
        chargeStartPos = Node.WorldPosition;
        tapRequired = requiredTapCount;
        StartAiming();
    }

    protected override IEnumerator<Wait> Aim()
    {
        while (true)
        {
            if (grabTarget.Alive()) chargeTargetPos = grabTarget.Node.WorldPosition;
            PointTo(chargeTargetPos);
            character.FaceDestination(chargeTargetPos);
            yield return Wait.Frame;
        }
    }

    // Lunging

    /// Called by an event of the wind-up clip.
    public void BeginLunge()
    {
        if (!isSpecialAttackMode) return;
        HideArrow();
        movement.continuousMovementRotation = VectorRotationHelper.GetRotation(chargeTargetPos - Node.WorldPosition);
        movement.SetContinuousMovement(chargeMovement);
        SetPauseDecision(true);
        BeginDetection();
        ReduceSpecialAttackCount();
    }

    public override void BeginDetection() => StartRoutine(Detect());

    IEnumerator<Wait> Detect()
    {
        var way = Vector2.Distance(chargeStartPos, chargeTargetPos);
        while (!HasArrived(way)) yield return Wait.PhysicsStep;
    }

    bool HasArrived(float way)
    {
        attackTimer = Busy;
        if (grabTarget.Alive() && !grabTarget.action.isGrabbed && IsInRange(grabTarget, scratchRangeCheck))
        {
            Catch(grabTarget);
            return true;
        }
        var place = Node.WorldPosition;
        var isOver = grabTarget is { action.isGrabbed: true }
            || Vector2.Distance(place, chargeTargetPos) <= AtGoal || Vector2.Distance(place, chargeStartPos) >= way;
        if (isOver) HandleMissedGrab();
        return isOver;
    }

    void Catch(Player target)
    {
        if (target.action.CanBeGrabbed())
        {
            Grab(target.hitBox);
            controller!.DecideIdleState();
        }
        else
        {
            HandleMissedGrab();
            Attack();
        }
    }

    void HandleMissedGrab()
    {
        App.Log.RoutineError("Missed");
        grabTarget = null;
        CancelSpecial();
        attackTimer = TimeAfterMiss;
    }

    /// Only what stops the lunge counts: while she aims she may touch anything.
    void OnCollided(Contact contact)
    {
        if (hasGrab) CheckGrabEscape();
        else if (mind is not { PauseDecision: true }) return;
        else if (!grabTarget.Alive() || contact.Other.Owner<Character>() != grabTarget) HandleMissedGrab();
        else
        {
            StopRoutines(Detect);
            Catch(grabTarget);
        }
    }

    /// Her body is a trigger while she holds somebody, so a bump into a wall or a prop arrives here.
    protected override void OnTriggerEnter(Collider other)
    {
        if (hasGrab && !other.IsTrigger && other.Owner<Character>() == null) CheckGrabEscape();
    }

    // Holding

    public override void Grab(HitBox hitbox)
    {
        movement.StopContinuousMovement();
        held = (Player)hitbox.character!;
        grabbedObject = held.Node;
        FaceTransform(held.Node);
        held.action.OnBeingGrabbed(character);
        holdPlace = held.Node.WorldPosition;
        Node.WorldPosition = holdPlace + new Vector2(character.isFlipped ? HoldOffset.X : -HoldOffset.X, HoldOffset.Y);
        animationController.SetToIdle();
        animationController.animator.Trigger("start special loop");
        ShowPrompt(true);
        OnGrab();
    }

    /// The words stand above the held player.
    void ShowPrompt(bool isShown)
    {
        if (tapPrompt.Alive())
        {
            tapPrompt.IsActive = isShown;
            if (isShown) tapPrompt.WorldPosition = held!.Node.WorldPosition;
            // Undoes her mirroring, so that the text reads the right way round.
            tapPrompt.Scale = new(character.isFlipped ? -1 : 1, 1);
        }
        if (isShown) GesturePrompt.Instance?.Display();
        else GesturePrompt.Instance?.Hide();
    }

    /// Takes over the held player's controls.
    void OnGrab()
    {
        App.Log.RoutineError("On grab");
        if (held!.GetController() is NewPlayerController hands) hands.onClickWhileGrabbedEvent += CheckGrabEscape;
        var action = (PlayerAction)held.action;
        action.useGrabCounter = false;
        action.OnJumpAttackHandler += EndGrab;
        action.OnChargeAttackHandler += EndGrab;
        action.OnSpecialAttackHandler += EndGrab;
        action.OnGrab?.Invoke(held);
    }

    void GiveControlsBack()
    {
        if (held!.GetController() is NewPlayerController hands) hands.onClickWhileGrabbedEvent -= CheckGrabEscape;
        var action = (PlayerAction)held.action;
        action.useGrabCounter = true;
        action.OnJumpAttackHandler -= EndGrab;
        action.OnChargeAttackHandler -= EndGrab;
        action.OnSpecialAttackHandler -= EndGrab;
    }

    /// Each tap of the player loosens her grip.
    public void CheckGrabEscape()
    {
        if (!hasGrab) return;
        StopAllRoutines();
        if (--tapRequired <= 0) OnGrabEscaped();
        else StartRoutine(Shake());
    }

    IEnumerator<Wait> Shake()
    {
        for (var time = 0f; time < shakeDuration; time += Time.Delta)
        {
            held!.Node.WorldPosition = holdPlace + new Vector2(App.Dice.Between(-shakeAmount, shakeAmount), 0);
            yield return Wait.Frame;
        }
    }

    void OnGrabEscaped()
    {
        var action = (PlayerAction)held!.action;
        EndGrab();
        if (action.knockUpDefault is { } curve) action.KnockUp(curve);
    }

    public override void EndGrab()
    {
        if (!hasGrab) return;
        App.Log.RoutineError("Aswang End Grab");
        EndSpecial();
        ShowPrompt(false);
        GiveControlsBack();
        held = null;
        movement.Idle();
        attackTimer = TimeAfterMiss;
        base.EndGrab();
    }

    public override void EndSpecial() => CancelSpecial();

    public override void CancelSpecial()
    {
        RemoveFragmentArmor();
        base.CancelSpecial();
        movement.StopContinuousMovement();
        HideArrow();
        StopAllRoutines();
        App.Log.RoutineError("turning control on");
        SetPauseDecision(false);
        animationController.animator.ResetTrigger("start special loop");
    }

    void SetPauseDecision(bool isPaused)
    {
        if (mind != null) mind.PauseDecision = isPaused;
    }

    // Being hit

    public override void OnBeingHit(HitBox.HitResult hitResult, HitBox.HitProperties hitProperties, OnHitEffect? onHitEffect, bool doFlinch)
    {
        EndGrab();
        if (isSpecialAttackMode) CancelSpecial();
        base.OnBeingHit(hitResult, hitProperties, onHitEffect, doFlinch);
    }

    public override void OnKnockUp()
    {
        EndGrab();
        if (isSpecialAttackMode) CancelSpecial();
        base.OnKnockUp();
    }

    public override void OnDeath()
    {
        EndGrab();
        if (isImmortal) FallWithoutDying();
        else base.OnDeath();
    }
}
