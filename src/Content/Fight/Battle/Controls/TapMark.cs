using System.Numerics;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Fight.Battle;

/// <summary>The mark of a tap: a ring. If the tap attacked, the ring has spikes.</summary>
sealed class TapMark : Graphic
{
    public int spikes;

    protected override void Draw(Brush brush)
    {
        var radius = Node.Rect.Size.X / 2;
        var ring = spikes > 0 ? radius * 0.5f : radius;
        brush.Ring(Vector2.Zero, ring * 0.82f, ring, 0, 1, color);
        for (var i = 0; i < spikes; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / spikes);
            var outward = new Vector2(cos, sin) * radius;
            brush.Arrowhead(outward, outward * 0.4f, radius * 0.1f, color);
        }
    }
}
