using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Effects;

/// Draws bands of any shape as strips of quads. Their soft edges come from the three drawings of the effect "ribbon".
readonly struct Ribbons(DrawList list, Effect ribbon, Matrix3x2 toScreen)
{
    /// In pixels on the screen. Each width has a drawing about as tall, so that its edge is neither blurred nor jagged.
    const float Narrow = 18, Medium = 56;

    /// Each point of the spine has an offset to one edge; the other edge lies opposite.
    public void Draw(ReadOnlySpan<Vector2> spine, ReadOnlySpan<Vector2> offsets, Color color)
    {
        var widest = 0f;
        foreach (var offset in offsets) widest = MathF.Max(widest, offset.LengthSquared());
        var pixels = 2 * MathF.Sqrt(widest * MathF.Abs(toScreen.GetDeterminant()));
        var stamp = ribbon.StampOf(pixels switch { < Narrow => 0, < Medium => 1, _ => 2 });
        var middle = (stamp.UpperLeft.X + stamp.LowerRight.X) / 2;
        var top = stamp.UpperLeft with { X = middle };
        var bottom = stamp.LowerRight with { X = middle };
        var tint = color.Premultiplied;
        for (var i = 1; i < spine.Length; i++)
        {
            var quad = list.Add(ribbon.Sheet.Page);
            quad[0] = new(Vector2.Transform(spine[i - 1] + offsets[i - 1], toScreen), tint, top);
            quad[1] = new(Vector2.Transform(spine[i] + offsets[i], toScreen), tint, top);
            quad[2] = new(Vector2.Transform(spine[i - 1] - offsets[i - 1], toScreen), tint, bottom);
            quad[3] = new(Vector2.Transform(spine[i] - offsets[i], toScreen), tint, bottom);
        }
    }
}
