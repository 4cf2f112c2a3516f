using System.Numerics;
using Tolvane.Engine.Interface;

namespace Tolvane.Core.Scenery;

/// A flat interface shape with four free corners, given as shares of its rectangle from the lower left.
public sealed class ParallelogramModifier : Graphic
{
    public Vector2 upperLeft = Vector2.UnitY, upperRight = Vector2.One, lowerLeft, lowerRight = Vector2.UnitX;

    protected override void Draw(Brush brush) => brush.Shape([At(lowerLeft), At(upperLeft), At(upperRight), At(lowerRight)], color);

    Vector2 At(Vector2 share) => Node.Rect!.Min + share * Node.Rect.Size;

    // Not used by the game itself

    /// Its corners are never rounded.
    public Vector4 CalculateRadius(UiRect imageRect) => Vector4.Zero;

    public List<Vector2> GetVertexPositions() => [lowerLeft, upperLeft, upperRight, lowerRight];
}
