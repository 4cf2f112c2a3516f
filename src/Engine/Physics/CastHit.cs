using System.Numerics;

namespace Tolvane.Engine.Physics;

/// <summary>
/// The first collider that a moving shape hits. `Distance` is how far the shape has moved until then, `Point` the point of contact, and
/// `Centroid` the shape's centre at that moment. `Normal` points away from the hit collider. If the shape starts inside the collider, the
/// distance is 0.
/// </summary>
public readonly record struct CastHit(Collider Collider, float Distance, Vector2 Point, Vector2 Normal, Vector2 Centroid);
