using System.Numerics;
using SolidContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;

namespace Tolvane.Engine.Physics;

/// Two colliders that touch or overlap, from the step in which they meet to the one in which they part.
internal sealed class Touch(Collider first, Collider second, bool isTrigger)
{
    public readonly Collider First = first, Second = second;
    public readonly bool IsTrigger = isTrigger;

    /// The last step in which it was found.
    public int Seen;
    public SolidContact? Solid;

    /// How many of the two have heard of the meeting; only they hear of the parting.
    public int Told;
    public bool IsOver;

    /// As the first one sees it. Only asked for when somebody listens.
    public (Vector2 Point, Vector2 Normal) Meeting()
    {
        // A callback may have taken the two apart within the same step.
        if (Solid is not { FixtureA: { } fixture, Manifold.PointCount: > 0 }) return default;
        Solid.GetWorldManifold(out var normal, out var points);
        var point = Solid.Manifold.PointCount == 2 ? (points[0] + points[1]) * 0.5f : points[0];
        var towards = fixture.Tag == First ? -1 : 1;
        return (new(point.X, point.Y), new(normal.X * towards, normal.Y * towards));
    }
}
