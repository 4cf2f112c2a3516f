using System.Numerics;
using Tolvane.Engine.Physics;
using Tolvane.Fight.Combat;

namespace Tolvane.Fight.Enemies;

/// <summary>The movement of a building, which never moves and is never pushed.</summary>
public sealed class BuildingMovement : CharacterMovement
{
    public override bool CanRepath() => false;
    public override void OnCollision(Contact contact) { }
    public override void SetContinuousMovement(ContinuousMovementData continuousMovement) { }
    public override void CheckContinuousMovement() { }
    public override void CheckTargetMovementDestination() { }
    public override void SetTargetMovementDestination(Vector2 destination, MovementState movementType, bool startOnIdle, bool autoIdle) { }
    public override void Move(Vector2 direction, float distance) { }

    // Not used by the game itself

    public void ToggleHitBox(bool toggle)
    {
        if (hitboxCollider != null) hitboxCollider.Enabled = toggle;
    }
}
