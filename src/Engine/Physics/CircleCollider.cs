namespace Tolvane.Engine.Physics;

public sealed class CircleCollider : Collider
{
    /// In the node's own space; the larger side of an uneven scale counts.
    [field: Authored]
    public float Radius
    {
        get;
        set
        {
            field = value;
            MarkMoved();
        }
    } = 0.5f;

    internal override Shape ComputeShape() => Shape.Circle(Node.World, Offset, Radius);
}
