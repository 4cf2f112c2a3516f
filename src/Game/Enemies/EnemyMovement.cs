using System.Numerics;
using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Enemies;

/// Walks only while nothing else keeps the enemy busy, and tells now and then what it bumped into.
public class EnemyMovement : CharacterMovement
{
    const float TimeBetweenBumps = 0.5f, OnTheKerb = 0.02f, PushBack = 15;

    double lastCollision = double.NegativeInfinity;

    public Enemy enemy => (Enemy)character;

    public override void ImportantUpdate()
    {
        base.ImportantUpdate();
        // Whoever flies, lies there or clings to somebody is in nobody's way.
        if (hitboxCollider != null) hitboxCollider.IsTrigger = isAirborne || action.isDown || action.isDead || action.hasGrab;
    }

    public override void ImportantFixedUpdate()
    {
        base.ImportantFixedUpdate();
        if (!isAirborne && !action.isDead) LeanIntoStreet();
    }

    /// In a throng some are pressed off the street, where nobody could strike them. They push back instead of being put back, or
    /// those in the middle would be thrown about. Whoever comes from outside comes at the sides.
    void LeanIntoStreet()
    {
        var way = AreaBounds.ClampToBounds(Node.WorldPosition, bounds, clampX: false).Y - Node.WorldPosition.Y;
        if (MathF.Abs(way) > OnTheKerb) rb.Velocity = rb.Velocity with { Y = Math.Clamp(way * PushBack, -MovementSpeed, MovementSpeed) };
    }

    public virtual bool CanMove() =>
        action is { isGrabbed: false, isAttacking: false, isFlinching: false, isFrozen: false, isDown: false, isCharging: false, isDead: false };

    public override void WalkToDestination()
    {
        if (TryFaceDestination()) base.WalkToDestination();
    }

    public override void RunToDestination()
    {
        if (TryFaceDestination()) base.RunToDestination();
    }

    /// Who cannot move keeps the destination and goes on later.
    bool TryFaceDestination()
    {
        if (!CanMove())
        {
            animationController.SetToIdle();
            return false;
        }
        if (enemy.targetCharacter.Alive()) enemy.FaceDestination(enemy.targetCharacter.Node.WorldPosition);
        else if (targetMovementDestination is { } target) enemy.FaceDestination(target.targetDestination);
        return true;
    }

    // Also during the battle pause, so that whoever is pressed against something has another way in mind when it ends.
    protected override void OnContactStay(Contact contact) => OnCollision(contact);

    public override void OnCollision(Contact contact)
    {
        if (Time.Now - lastCollision < TimeBetweenBumps) return;
        lastCollision = Time.Now;
        Idle();
        base.OnCollision(contact);
    }
}
