using System.Numerics;
using Tolvane.Engine.Physics;

namespace Tolvane.Enemies;

/// Notices what stops a charge: something ahead, or no progress.
public sealed class ChargingEnemyMovement : EnemyMovement
{
    /// A contact is ahead when its cosine to the charge direction is above this.
    public float collisionThreshold = 0.5f;

    /// Less than this far within that time is no progress.
    public float minChargeMovement = 0.5f;
    public float maxChargeUnmovedTime = 0.3f;

    public event Action? OnBump;

    Vector2 trackedPosition;
    float unmovedTime;

    ChargingEnemyAction chargingAction => (ChargingEnemyAction)action;
    bool isCommitted => action.isCharging || chargingAction.isStunned;

    public void ResetStall()
    {
        trackedPosition = Node.WorldPosition;
        unmovedTime = 0;
    }

    protected override void FixedUpdate()
    {
        base.FixedUpdate();
        if (!action.isCharging) return;
        if (Vector2.Distance(Node.WorldPosition, trackedPosition) > minChargeMovement) ResetStall();
        else if ((unmovedTime += Time.Delta) > maxChargeUnmovedTime) Bump();
    }

    /// During a charge only contacts ahead count.
    public override void OnCollision(Contact contact)
    {
        if (!action.isCharging) base.OnCollision(contact);
        else if (character.PointIsAtFront(contact, chargingAction.chargeDirection, collisionThreshold)) Bump();
    }

    void Bump()
    {
        EndTargetMovementDestination();
        if (!chargingAction.isStunned) OnBump?.Invoke();
    }

    public override void Idle()
    {
        if (isCommitted) StopContinuousMovement();
        else base.Idle();
    }

    public override bool CanRepath() => !isCommitted;

    public override bool CanMove() => !chargingAction.isStunned && base.CanMove();
}
