using System.Numerics;

namespace Tolvane.Engine.Physics;

/// Two solid colliders that touch, as one of them sees it: the normal points away from the other.
public readonly record struct Contact(Collider Own, Collider Other, Vector2 Point, Vector2 Normal);
