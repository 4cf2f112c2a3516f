using System.Numerics;

namespace Tolvane.Engine.Physics;

public sealed class BoxCollider : Collider
{
    /// In the node's own space; grows with its scale and turns with it.
    [field: Authored]
    public Vector2 Size
    {
        get;
        set
        {
            field = value;
            MarkMoved();
        }
    } = Vector2.One;

    internal override Shape ComputeShape() => Shape.Box(Node.World, Offset, Size);
}
