using System.Numerics;

namespace Tolvane.Fight.Combat;

public static class VectorToDirection2D
{
    public static Direction2D Convert(Vector2 vector) =>
        MathF.Abs(vector.Y) > MathF.Abs(vector.X)
            ? vector.Y > 0 ? Direction2D.UP : Direction2D.DOWN
            : vector.X > 0 ? Direction2D.RIGHT : Direction2D.LEFT;

    public static Vector2 ToVector(Direction2D direction) => direction switch
    {
        Direction2D.UP => new(0, 1),
        Direction2D.DOWN => new(0, -1),
        Direction2D.LEFT => new(-1, 0),
        Direction2D.RIGHT => new(1, 0),
        _ => Vector2.Zero,
    };
}
