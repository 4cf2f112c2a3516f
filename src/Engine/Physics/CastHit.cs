using System.Numerics;

namespace Tolvane.Engine.Physics;

/// What a moved shape met: after which distance, at which point, and where its own centre stood then.
/// The normal points away from what was met. A shape that starts inside has a distance of 0.
public readonly record struct CastHit(Collider Collider, float Distance, Vector2 Point, Vector2 Normal, Vector2 Centroid);
