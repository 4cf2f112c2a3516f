using System.Numerics;
using Solid = nkast.Aether.Physics2D.Dynamics.Body;
using SolidKind = nkast.Aether.Physics2D.Dynamics.BodyType;

namespace Tolvane.Engine.Physics;

/// Moves its node by velocity and is stopped and pushed by solid colliders. It carries all colliders on its node and below.
/// Nothing pulls it down, it never turns and never sleeps. Setting the node's position puts it elsewhere without touching
/// what lies between. Switched off, it stands still and its colliders stop nothing.
public sealed class Body : PhysicsPart
{
    /// Against another body's when they push each other.
    public float mass = 1;

    /// The share of the velocity that is lost in a second.
    public float drag;

    [Authored] Vector2 velocity;
    Vector2 place;

    /// Its counterpart in the library while it is switched on.
    internal Solid? Solid { get; private set; }

    /// In units a second. Stays until something stops the body or another one is set.
    public Vector2 Velocity
    {
        get => Solid is { LinearVelocity: var now } ? new(now.X, now.Y) : velocity;
        set
        {
            if (!float.IsFinite(value.X + value.Y)) throw new ArgumentException($"{this} cannot move at {value}");
            if (Solid == null) velocity = value;
            else Solid.LinearVelocity = new(value.X, value.Y);
        }
    }

    protected internal override void OnEnable()
    {
        place = Node.WorldPosition;
        Solid = new()
        {
            BodyType = SolidKind.Dynamic,
            FixedRotation = true,
            SleepingAllowed = false,
            IgnoreGravity = true,
            Position = new(place.X, place.Y),
            LinearVelocity = new(velocity.X, velocity.Y),
        };
        App.Physics.Add(this);
        base.OnEnable();
        MarkColliders();
    }

    protected internal override void OnDisable()
    {
        for (var i = Solid!.FixtureList.Count - 1; i >= 0; i--) ((Collider)Solid.FixtureList[i].Tag).LeaveSolid();
        App.Physics.Remove(this);
        Solid = null;
        velocity = Vector2.Zero;
        MarkColliders();
    }

    void MarkColliders()
    {
        var colliders = new List<Collider>();
        Node.FindAllDownwards(colliders);
        foreach (var collider in colliders) collider.MarkMoved();
    }

    internal override void FollowNode()
    {
        var now = Node.WorldPosition;
        if (now == place) return;
        place = now;
        App.Physics.Put(Solid!, now);
    }

    internal void PrepareStep()
    {
        Solid!.LinearDamping = drag;
        // The library forgets the mass whenever a collider comes or goes.
        if (Solid.Mass != mass) Solid.Mass = mass;
    }

    /// Brings the node to where the step has moved the body.
    internal void CarryNode()
    {
        var now = Solid!.Position;
        if (now.X == place.X && now.Y == place.Y) return;
        Node.WorldPosition = new(now.X, now.Y);
        // Under a turned or scaled parent the node's place is a rounding away from the body's, which is no movement.
        place = Node.WorldPosition;
    }
}
