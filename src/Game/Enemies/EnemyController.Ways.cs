using System.Numerics;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Enemies;

/// Ways past the crates, barrows and cocoons of the street. Every decision looks for the next point anew.
public partial class EnemyController
{
    /// It keeps a little off obstacles. Since movement may stop short, whoever is that near to a corner has reached it.
    const float Margin = 0.03f, Overshoot = 0.04f, AtCorner = 0.06f;

    /// A stretch through an obstacle counts so many times, which makes a way longer than any free one.
    const float HardToPass = 1000, LongestWay = 50;

    Vector2 halfRoom => enemyMovement.bounds.extents + new Vector2(Margin);

    bool IsFree(Vector2 from, Vector2 to) =>
        !App.Physics.CastBox(from, halfRoom * 2, to - from, Vector2.Distance(from, to), out _, Layers.Barriers);

    /// Only a push could help it there.
    bool IsCutOff(Vector2 slot) => FindWay(slot).length > LongestWay;

    /// The next point of the shortest way to that slot. A way bends only at corners of what stands in the street, the target among it:
    ///
    ///                1 - - - - 2
    ///            .    +-----+     .
    ///     enemy       | car |       slot
    ///                 +-----+
    (Vector2 next, float length) FindWay(Vector2 slot)
    {
        if (AreaBounds.GetActiveAreaBounds()?.GetBounds() is not { } area) return (slot, 0);
        var place = Node.WorldPosition;
        var target = targetCharacter!.Node.WorldPosition;
        var extents = enemyMovement.bounds.extents;
        var found = enemyAction.collider2DNonAlloc;
        var count = App.Physics.OverlapBox(area.Center, area.Size, found, Layers.Barriers);
        Span<Bounds> obstacles = stackalloc Bounds[count + 1];
        Span<Vector2> points = stackalloc Vector2[2 + 4 * obstacles.Length];
        points[0] = slot;
        points[1] = place;
        for (var i = 0; i <= count; i++)
        {
            var (low, high) = i < count ? found[i].Bounds : new(target - extents, target + extents);
            var box = obstacles[i] = new(low - halfRoom, high + halfRoom);
            points[0] = StepOut(points[0], box);
            points[1] = StepOut(points[1], box);
            for (var at = 0; at < 4; at++)
            {
                var corner = new Vector2(at % 2 == 0 ? box.Min.X : box.Max.X, at < 2 ? box.Min.Y : box.Max.Y);
                corner = AreaBounds.ClampToBounds(corner, enemyMovement.bounds, clampX: true);
                if (Vector2.Distance(corner, points[1]) < AtCorner) points[1] = corner;
                points[2 + 4 * i + at] = corner;
            }
        }
        var (next, length) = FindWay(points, obstacles);
        if (next == 0) return (points[0], length);
        var way = points[next] - place;
        // Between two corners that leave no room it pushes.
        return (way.Length() < AtCorner ? slot : points[next] + way.Normalized() * Overshoot, length);
    }

    /// Whoever leans on an obstacle, or lies in it, is taken to stand beside it.
    static Vector2 StepOut(Vector2 place, Bounds box)
    {
        if (!box.Contains(place)) return place;
        var edge = new Vector2(place.X < box.Center.X ? box.Min.X : box.Max.X, place.Y < box.Center.Y ? box.Min.Y : box.Max.Y);
        var depth = Vector2.Abs(edge - place);
        return depth.X < depth.Y ? place with { X = edge.X } : place with { Y = edge.Y };
    }

    /// From the second point to the first. It is searched backwards, always on from where the whole way promises to be shortest.
    static (int next, float length) FindWay(ReadOnlySpan<Vector2> points, ReadOnlySpan<Bounds> obstacles)
    {
        Span<float> lengths = stackalloc float[points.Length];
        Span<bool> isDone = stackalloc bool[points.Length];
        lengths.Fill(float.PositiveInfinity);
        lengths[0] = 0;
        var next = 0;
        for (var at = 0; at != 1;)
        {
            var from = at;
            var shortest = float.PositiveInfinity;
            isDone[from] = true;
            at = 1;
            for (var i = 1; i < points.Length; i++)
            {
                if (isDone[i]) continue;
                var length = lengths[from] + Measure(points[from], points[i], obstacles);
                if (length < lengths[i])
                {
                    lengths[i] = length;
                    if (i == 1) next = from;
                }
                var whole = lengths[i] + Vector2.Distance(points[i], points[1]);
                if (whole >= shortest) continue;
                shortest = whole;
                at = i;
            }
        }
        return (next, lengths[1]);
    }

    static float Measure(Vector2 from, Vector2 to, ReadOnlySpan<Bounds> obstacles)
    {
        var way = to - from;
        var blocked = 0f;
        foreach (var box in obstacles)
        {
            var low = (box.Min - from) / way;
            var high = (box.Max - from) / way;
            var enter = MathF.Max(0, MathF.Max(MathF.Min(low.X, high.X), MathF.Min(low.Y, high.Y)));
            var leave = MathF.Min(1, MathF.Min(MathF.Max(low.X, high.X), MathF.Max(low.Y, high.Y)));
            if (enter < leave) blocked += leave - enter;
        }
        return way.Length() * (1 + HardToPass * blocked);
    }
}
