using System.Numerics;
using Tolvane.Engine;

namespace Tolvane.Core;

/// Lies on the floor and points from an enemy that aims to where it will run. Its drawing is one unit long.
public sealed class ChargeDirectionArrow : Component
{
    const float Shortest = 0.1f;

    public float length { get; private set; }

    public void PointTo(Vector2 from, Vector2 to)
    {
        Node.WorldPosition = from;
        SetArrow(to - from, Vector2.Distance(from, to));
        Node.IsActive = true;
    }

    public void SetArrow(Vector2 direction, float setLength)
    {
        SetArrowDirection(direction);
        SetArrowLength(setLength);
    }

    public void SetArrowDirection(Vector2 direction) => Node.Rotation = VectorRotationHelper.GetRotation(direction);

    public void SetArrowLength(float setLength)
    {
        length = MathF.Max(Shortest, setLength);
        Node.Scale = new(length, 1);
    }
}
