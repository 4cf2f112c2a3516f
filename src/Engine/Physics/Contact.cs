using System.Numerics;

namespace Tolvane.Engine.Physics;

/// <summary>
/// A contact between two solid colliders, as `Own` sees it: the normal points away from `Other`. In exit callbacks, the point and the normal are
/// zero.
/// </summary>
public readonly record struct Contact(Collider Own, Collider Other, Vector2 Point, Vector2 Normal);
