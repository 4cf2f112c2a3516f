using System.Numerics;

namespace Tolvane.Engine.Drawing;

/// Copies what was drawn into another list, cut off at a convex shape: pictures in slanted frames.
public static class ConvexCutter
{
    /// A quad cut by every side of the largest shape.
    const int MostCorners = 16, MostSides = MostCorners - 4;

    /// The corners are in pixels, in turn, either way round.
    public static void CopyInside(this DrawList source, DrawList target, ReadOnlySpan<Vector2> shape)
    {
        if (shape.Length is < 3 or > MostSides) throw new ArgumentException($"a frame has 3 to {MostSides} corners, not {shape.Length}");
        Span<Vertex> corners = stackalloc Vertex[MostCorners];
        Span<Vertex> cut = stackalloc Vertex[MostCorners];
        foreach (ref readonly var run in source.Runs)
            for (var i = 0; i < run.QuadCount; i++)
            {
                var quad = source.Vertices.AsSpan((run.FirstQuad + i) * 4, 4);
                (corners[0], corners[1], corners[2], corners[3]) = (quad[0], quad[1], quad[3], quad[2]);
                var count = Cut(corners, cut, shape);
                for (var at = 1; at + 1 < count; at += 2)
                {
                    var last = Math.Min(at + 2, count - 1);
                    var part = target.Add(run.Page, run.Blend);
                    (part[0], part[1], part[2], part[3]) = (corners[0], corners[at], corners[last], corners[at + 1]);
                }
            }
    }

    /// Leaves the result in the first buffer.
    static int Cut(Span<Vertex> corners, Span<Vertex> cut, ReadOnlySpan<Vector2> shape)
    {
        var count = 4;
        var turn = MathF.Sign(Cross(shape[1] - shape[0], shape[2] - shape[1]));
        for (var side = 0; side < shape.Length && count > 0; side++)
        {
            var from = shape[side];
            var way = (shape[(side + 1) % shape.Length] - from) * turn;
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                ref readonly var here = ref corners[i];
                ref readonly var next = ref corners[(i + 1) % count];
                float inside = Cross(way, here.Position - from), nextInside = Cross(way, next.Position - from);
                if (inside >= 0) cut[kept++] = here;
                if (inside >= 0 != nextInside >= 0) cut[kept++] = Between(here, next, inside / (inside - nextInside));
            }
            cut[..kept].CopyTo(corners);
            count = kept;
        }
        return count;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static Vertex Between(in Vertex a, in Vertex b, float share) =>
        new(Vector2.Lerp(a.Position, b.Position, share), a.Tint, Vector2.Lerp(a.Texture, b.Texture, share));
}
