using System.Numerics;
using Tolvane.Engine;

namespace Tolvane.Content.Combat;

/// A part of the floor that a boss is about to strike, in the coordinates of its node. The battle bot steps out of it.
sealed class MarkedFloor : Component
{
    public Vector2 middle, size = Vector2.One;

    public bool Contains(Vector2 place)
    {
        var off = Vector2.Abs(Node.ToLocal(place) - middle);
        return off.X <= size.X / 2 && off.Y <= size.Y / 2;
    }
}
