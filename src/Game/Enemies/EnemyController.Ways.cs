using System.Numerics;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Stages;

namespace Tolvane.Enemies;

/// Ways past the crates, barrows and cocoons of the street. Every decision looks for the next point anew.
public partial class EnemyController
{
    const float WidestStreet = 2, LaneStep = 0.04f, StopsShort = 0.09f, ShortestLane = 0.4f, LongestStepAside = 3;

    /// A little smaller than the body, so that what it only brushes does not count.
    Vector2 slimBody => enemyMovement.bounds.extents * 1.8f;

    /// The point itself when the straight way there is free; otherwise the next point of a lane that leads past the obstacle.
    /// A lane is a free stripe along the street, as deep as the enemy's body:
    ///
    ///                     +-----+
    ///     enemy . . . . . | car | . . . . . slot      not free
    ///       |             +-----+             ^
    ///       1                                 |
    ///       v                                 3
    ///       +- - - - - - - - 2 - - - - - - - >+       the lane
    Vector2 AvoidBarriers(Vector2 point)
    {
        var place = Node.WorldPosition;
        var way = point - place;
        var middle = place + enemyMovement.bounds.center;
        if (!App.Physics.CastBox(middle, slimBody, way.Normalized(), way.Length(), out _, Layers.Barriers)) return point;
        var slot = targetSlotPosition;
        if (FindLane(slot.X, slot.Y) is { } lane) return FollowLane(lane, slot.X);
        if (FindStepAside(slot) is { } corner) return corner;
        // Only a push can help.
        if (MathF.Abs(place.X - slot.X) <= 2 * StopsShort) return slot;
        return FindWayPast(slot.X) ?? point;
    }

    /// The next point on a lane to that x. Where the obstacles leave no straight one, it leads a part of the way.
    Vector2? FindWayPast(float beyond)
    {
        var from = Node.WorldPosition.X;
        var length = beyond - from;
        do
        {
            if (FindLane(from + length) is { } lane) return FollowLane(lane, from + length);
            length *= 0.7f;
        }
        while (MathF.Abs(length) > ShortestLane);
        return null;
    }

    /// First sideways into the lane, then along it.
    Vector2 FollowLane(float lane, float endX)
    {
        var place = Node.WorldPosition;
        var aside = lane - place.Y;
        // Overshoots, because movement stops a little short of its destination and the lane may be narrow.
        return MathF.Abs(aside) < LaneStep ? new(endX, lane) : new(place.X, lane + MathF.Sign(aside) * StopsShort);
    }

    /// The nearest y at which it can walk to that x past all obstacles. With an `endDepth`, the ways into the lane and from its end
    /// to there are free too.
    float? FindLane(float beyond, float? endDepth = null)
    {
        var own = Node.WorldPosition.Y;
        for (var aside = 0f; aside < WidestStreet; aside += LaneStep)
        {
            if (IsLaneFree(own + aside, beyond, endDepth)) return own + aside;
            if (IsLaneFree(own - aside, beyond, endDepth)) return own - aside;
        }
        return null;
    }

    bool IsLaneFree(float depth, float beyond, float? endDepth = null)
    {
        var place = Node.WorldPosition;
        var start = place with { Y = depth };
        var end = new Vector2(beyond, depth);
        if (MathF.Abs(KeepOnFloor(start).Y - depth) > 0.01f) return false;
        if (IsTargetBetween(start, end) || !IsFree(start, end, enemyMovement.bounds.extents * 2)) return false;
        return endDepth is not { } last || IsFree(place, start, slimBody) && IsFree(end, end with { Y = last }, slimBody);
    }

    /// Straight behind an obstacle, every lane leads back to it. There it first walks along the street until the way across is free:
    ///
    ///       slot < - - 3 - - +
    ///      +-----+           ^
    ///      | car |           2
    ///      +-----+           |
    ///       enemy . . 1 . . >+
    Vector2? FindStepAside(Vector2 slot)
    {
        for (var aside = LaneStep; aside < LongestStepAside; aside += 2 * LaneStep)
        {
            if (IsWayRound(aside, slot)) return PointAside(aside + StopsShort);
            if (IsWayRound(-aside, slot)) return PointAside(-aside - StopsShort);
        }
        return null;
    }

    Vector2 PointAside(float aside) => Node.WorldPosition + new Vector2(aside, 0);

    bool IsWayRound(float aside, Vector2 slot)
    {
        var place = Node.WorldPosition;
        var corner = PointAside(aside);
        var next = corner with { Y = slot.Y };
        return AreaBounds.ClampToBounds(corner, characterBounds, clampX: true).X == corner.X
            && !IsTargetBetween(place, corner) && !IsTargetBetween(next, slot)
            && IsFree(place, corner, slimBody) && IsFree(corner, next, slimBody) && IsFree(next, slot, slimBody);
    }

    /// Both points have the same y.
    bool IsTargetBetween(Vector2 from, Vector2 to) =>
        (targetPosition.X - from.X) * (targetPosition.X - to.X) < 0
        && MathF.Abs(from.Y - targetPosition.Y) < enemyMovement.bounds.extents.Y * 2;

    /// Whether a body of that size can walk straight along the street or across it.
    bool IsFree(Vector2 from, Vector2 to, Vector2 body) =>
        App.Physics.OverlapBox((from + to) / 2, Vector2.Abs(to - from) + body, enemyAction.collider2DNonAlloc, Layers.Barriers) == 0;
}
