using System.Numerics;
using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Enemies;

/// Attack slots, occupancy queries and path points. A side is 1 for the target's right and -1 for its left.
public partial class EnemyController
{
    public enum TargetPositionAlignment { ABOVE, ALIGNED, BELOW }

    const float SamePlace = 1;
    const float WidestStreet = 2, LaneStep = 0.04f, StopsShort = 0.09f, ShortestLane = 0.4f, PastObstacle = 0.32f;

    static readonly Func<Collider, bool> IsHazard = static one => one.Node.Tag == GlobalConstants.HAZARD_TAG;

    readonly Enemy[] neighbours = new Enemy[GlobalConstants.MAX_NON_ALLOC_ARRAY_LENGTH];

    protected int SideOf(Vector2 place) => targetCharacter.Alive() && targetCharacter.Node.WorldPosition.X < place.X ? 1 : -1;

    /// Between two obstacles the brawler would be safe, so the slots then lie past them, if possible where the street is wider.
    Vector2 SlotAt(int side)
    {
        var slot = PlaceBeside(side);
        if (!IsBarred(slot) || !IsBarred(PlaceBeside(-side)) || AreaBounds.GetActiveAreaBounds() is not { } area) return slot;
        var past = new Vector2(0, slot.Y > area.GetBounds().Center.Y ? -PastObstacle : PastObstacle);
        return IsBarred(slot + past) ? slot - past : slot + past;
    }

    /// Inside the play area, also beside a target at its end: nobody could reach a slot beyond it.
    Vector2 PlaceBeside(int side)
    {
        var away = new Vector2(side * attackSlotHitValues.rightFacingOffset, attackSlotHitValues.heightOffset);
        return AreaBounds.ClampToBounds(targetCharacter!.Node.WorldPosition + away, characterBounds, clampX: true);
    }

    /// The other hittable enemies in that box. Valid until the next call.
    ReadOnlySpan<Enemy> FindEnemies(AttackHitValues box, Vector2 center)
    {
        var colliders = enemyAction.collider2DNonAlloc;
        var found = App.Physics.OverlapBox(center, box.attackHitSize, colliders, Layers.Characters);
        var count = 0;
        for (var i = 0; i < found; i++)
        {
            if (HitBox.Of(colliders[i]) is not { character: Enemy other } hitBox || other == enemy) continue;
            if (hitBox.Node.Tag != GlobalConstants.ENEMY_TAG) continue;
            if (hitBox.IsWanted(canHitUnhittable: false, includeBlocking: false, box.hitsAirborne, box.hitsGrounded))
                neighbours[count++] = other;
        }
        return neighbours.AsSpan(0, count);
    }

    /// Only an engaged enemy blocks a slot; those still walking to it do not.
    public virtual bool CanOccupyOccupyAttackSlot(int side)
    {
        var slot = SlotAt(side);
        return HasRoom(slot) && !HasAny(FindEnemies(attackSlotHitValues, slot), ControllerState.ENGAGED) && !IsBarred(slot);
    }

    /// Not between the target and the end of the street when the target stands right there.
    bool HasRoom(Vector2 slot) => MathF.Abs(slot.X - targetCharacter!.Node.WorldPosition.X) >= 2 * enemyMovement.bounds.extents.X;

    /// Whether an obstacle stands there. An enemy sent to such a slot would push against it for ever.
    bool IsBarred(Vector2 place)
    {
        var (center, extents) = enemyMovement.bounds;
        return App.Physics.OverlapBox(place + center, extents, enemyAction.collider2DNonAlloc, Layers.Barriers) > 0;
    }

    bool IsPointOccupied() =>
        IsPassing(targetPoint) || HasAny(FindEnemies(attackSlotHitValues, targetPoint), ControllerState.ENGAGED) || IsHazardous(targetPoint);

    /// Enemies walk through a fire, but none of them waits in it.
    bool IsHazardous(Vector2 place)
    {
        var (center, extents) = enemyMovement.bounds;
        return App.Physics.OverlapBox(place + center, extents * 2, enemyAction.collider2DNonAlloc, filter: IsHazard) > 0;
    }

    /// Somebody else is walking just ahead.
    bool IsWayOccupied() => IsPassing(stepHitValues.GetWorldOrigin(Node.WorldPosition, enemy.isFlipped));

    protected bool IsPassing(Vector2 center)
    {
        var others = FindEnemies(attackSlotHitValues, center);
        return HasAny(others, ControllerState.MOVING) || HasAny(others, ControllerState.ROAMING);
    }

    static bool HasAny(ReadOnlySpan<Enemy> enemies, ControllerState state)
    {
        foreach (var other in enemies)
            if (other.state == state) return true;
        return false;
    }

    public virtual void SetTargetAttackSlot(int side)
    {
        targetSlotPosition = SlotAt(side);
        targetPosition = targetCharacter!.Node.WorldPosition;
        enemy.state = ControllerState.MOVING;
    }

    protected Vector2 KeepOnFloor(Vector2 point) => AreaBounds.ClampToBounds(point, characterBounds, clampX: false);

    /// On the wrong side of the target it detours; otherwise it goes to a random point beside the slot, then to the slot.
    Vector2 FindNextPoint()
    {
        var place = Node.WorldPosition;
        var slot = targetSlotPosition;
        var side = SideOf(slot);
        if (SideOf(place) != side) return KeepOnFloor(FindWayRound(side));
        var far = side * xEngagingDistance;
        var deep = place.Y < slot.Y ? -yEngagingDistance : yEngagingDistance;
        var across = (place.X - slot.X) / far;
        var depth = (place.Y - slot.Y) / deep;
        if (across is >= 0 and <= 1 && depth is >= 0 and <= 1) return AvoidBarriers(slot);
        return AvoidBarriers(KeepOnFloor(slot + new Vector2(App.Dice.Share() * far, App.Dice.Share() * deep)));
    }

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
        var (center, extents) = enemyMovement.bounds;
        var way = point - place;
        // A little smaller than the body, so that what it only brushes does not count.
        if (!App.Physics.CastBox(place + center, extents * 1.8f, way.Normalized(), way.Length(), out _, Layers.Barriers)) return point;
        var slot = targetSlotPosition;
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

    Vector2 FindWayRound(int side)
    {
        var place = Node.WorldPosition;
        var beyond = targetSlotPosition.X + side * xEngagingDistance;
        var isClear = GetTargetPositionAlignment() != TargetPositionAlignment.ALIGNED;
        if (isClear && IsLaneFree(place.Y, beyond)) return new(beyond, place.Y);
        var detour = App.Dice.Between(1.2f, 2.5f);
        var middle = AreaBounds.GetActiveAreaBounds()?.Node.WorldPosition.Y ?? 0;
        var usual = KeepOnFloor(new(place.X, targetPosition.Y + (place.Y > middle ? -detour : detour)));
        if (!isClear && IsLaneFree(usual.Y, beyond)) return usual;
        return FindWayPast(beyond) ?? usual;
    }

    TargetPositionAlignment GetTargetPositionAlignment()
    {
        var above = Node.WorldPosition.Y - targetPosition.Y;
        if (MathF.Abs(above) < ClearanceToPass()) return TargetPositionAlignment.ALIGNED;
        return above > 0 ? TargetPositionAlignment.ABOVE : TargetPositionAlignment.BELOW;
    }

    /// The nearest y at which it can walk to that x past all obstacles.
    float? FindLane(float beyond)
    {
        var own = Node.WorldPosition.Y;
        for (var aside = 0f; aside < WidestStreet; aside += LaneStep)
        {
            if (IsLaneFree(own + aside, beyond)) return own + aside;
            if (IsLaneFree(own - aside, beyond)) return own - aside;
        }
        return null;
    }

    bool IsLaneFree(float depth, float beyond)
    {
        var from = Node.WorldPosition.X;
        var body = enemyMovement.bounds.extents * 2;
        var middle = new Vector2((from + beyond) / 2, depth);
        var passesTarget = (targetPosition.X - from) * (targetPosition.X - beyond) < 0;
        if (passesTarget && MathF.Abs(depth - targetPosition.Y) < body.Y) return false;
        if (MathF.Abs(KeepOnFloor(middle).Y - depth) > 0.01f) return false;
        var lane = new Vector2(MathF.Abs(beyond - from) + body.X, body.Y);
        return App.Physics.OverlapBox(middle, lane, enemyAction.collider2DNonAlloc, Layers.Barriers) == 0;
    }

    /// The vertical distance needed to pass the target; less than usual in a narrow street.
    float ClearanceToPass()
    {
        var usual = GlobalConstants.TARGET_POSITION_ALIGNMENT_SIZE;
        var body = enemyMovement.bounds.extents.Y * 2;
        if (AreaBounds.GetActiveAreaBounds() is not { } area) return usual;
        var room = (area.GetBounds().Max.Y - area.GetBounds().Min.Y - body) / 2;
        return MathF.Min(usual, MathF.Max(body, room * 0.9f));
    }

    /// Of two enemies with the same destination, the farther one stops.
    public virtual bool IsGivingWayToFasterEnemy()
    {
        var own = (Node.WorldPosition - targetPoint).Length();
        foreach (var other in FindEnemies(stepHitValues, Node.WorldPosition))
        {
            if (other.movement.targetMovementDestination is not { } goal) continue;
            if ((goal.targetDestination - targetPoint).Length() > SamePlace) continue;
            if ((other.Node.WorldPosition - targetPoint).Length() < own) return true;
        }
        return false;
    }

    /// Mostly a little nearer to the target, sometimes away from it.
    public virtual void SetNextRoamingPoint()
    {
        var place = Node.WorldPosition;
        var target = HasTarget() ? targetCharacter!.Node.WorldPosition : place;
        var across = App.Dice.Between(-xEngagingDistance, 3 * xEngagingDistance);
        var deep = App.Dice.Between(-0.5f * yEngagingDistance, 1.5f * yEngagingDistance);
        targetPoint = KeepOnFloor(new(place.X + (place.X > target.X ? -across : across), place.Y + (place.Y > target.Y ? -deep : deep)));
    }
}
