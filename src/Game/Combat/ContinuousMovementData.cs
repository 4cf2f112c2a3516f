using Tolvane.Engine;

namespace Tolvane.Combat;

/// A move that carries its fighter in one direction, whatever the controls say. Shared by all of a kind; how much of it is
/// left is counted by whoever makes the move.
public sealed class ContinuousMovementData : Asset
{
    public float speed = 1;

    /// Otherwise the one who starts it says where to.
    public bool hasOwnRotation = true;
    public float rotation;

    /// Mirrored when the fighter faces left.
    public bool isTowardFacingDirection = true;
    public float acceleration;
    public bool autoEnd;
    public float duration = 1;

    public float GetRotation() => rotation;
    public void SetRotation(float value) => rotation = value;

    /// For moves that are changed while they run: the shared one stays as it was authored.
    public ContinuousMovementData Clone() => (ContinuousMovementData)MemberwiseClone();
}
