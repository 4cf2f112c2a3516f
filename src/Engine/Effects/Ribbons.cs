using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Effects;

/// Draws bands of any shape as strips of quads. Their soft edges come from the two drawings of the effect "ribbon".
readonly struct Ribbons(DrawList list, Effect ribbon, Matrix3x2 toScreen)
{
    /// Bands wider than this on the screen, in pixels, use the tall drawing, whose edge stays sharp when it is stretched.
    const float Narrow = 30;

    /// Each point of the spine has an offset to one edge; the other edge lies opposite.
    public void Draw(ReadOnlySpan<Vector2> spine, ReadOnlySpan<Vector2> offsets, Color color)
    {
        var widest = 0f;
        foreach (var offset in offsets) widest = MathF.Max(widest, offset.LengthSquared());
        var isWide = 4 * widest * MathF.Abs(toScreen.GetDeterminant()) > Narrow * Narrow;
        var stamp = ribbon.StampOf(isWide ? 1 : 0);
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
