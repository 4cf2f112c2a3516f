using System.Numerics;

namespace Tolvane.Engine.Physics;

/// Two solid colliders that touch, as one of them sees it: the normal points away from the other.
/// When they part there is no point and no normal any more; both are zero.
public readonly record struct Contact(Collider Own, Collider Other, Vector2 Point, Vector2 Normal);
