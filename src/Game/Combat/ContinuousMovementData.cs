using Tolvane.Engine;

namespace Tolvane.Combat;

/// A scripted movement in one direction. The asset is shared, so each fighter counts the remaining time itself.
public sealed class ContinuousMovementData : Asset
{
    public float speed = 1;

    /// False takes the direction from the movement's `continuousMovementRotation`.
    public bool hasOwnRotation = true;
    public float rotation;

    /// Mirrored when the fighter faces left.
    public bool isTowardFacingDirection = true;
    public float acceleration;
    public bool autoEnd;
    public float duration = 1;

    public float GetRotation() => rotation;
    public void SetRotation(float value) => rotation = value;

    /// For movements that are changed at run time, so that the shared asset stays unchanged.
    public ContinuousMovementData Clone() => (ContinuousMovementData)MemberwiseClone();
}
