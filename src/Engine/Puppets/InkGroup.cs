namespace Tolvane.Engine.Puppets;

/// Parts that share one outline, back to front.
public sealed record InkGroup(InkStep[] Steps, bool IsFar, bool IsFarArm, bool HoldsItem);

/// A ghost lends the group only its outline, so that a limb drawn later grows out of it.
public readonly record struct InkStep(int Bone, bool IsGhost);
