using System.Numerics;

namespace Tolvane.Engine.Puppets;

/// Another figure in the near hand: drawn behind the fingers, gripped where its own origin is. Clips turn it by the joint "item".
public sealed record HeldItem(Rig Rig, Puppet Puppet)
{
    public const string Bone = "item";

    /// The hollow of a fist, from the wrist.
    public static readonly Vector2 Grip = new(2, 16);
}
