using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Stages;

/// Where the fight may go: the play area of the present part of the stage.
public sealed class AreaBounds : Component
{
    public BoxCollider bounds = null!;

    sealed class State
    {
        public AreaBounds? Active;
    }

    public static AreaBounds? GetActiveAreaBounds()
    {
        var state = App.Current.State<State>();
        if (state.Active is not { IsDestroyed: false, Node.IsActiveInTree: true }) state.Active = App.Current.Find<AreaBounds>();
        return state.Active;
    }

    public Bounds GetBounds() => bounds.Bounds;

    public bool Contains(Vector2 point)
    {
        var area = GetBounds();
        return point.X >= area.Min.X && point.X <= area.Max.X && point.Y >= area.Min.Y && point.Y <= area.Max.Y;
    }

    /// Moves a body so that it stays inside; sideways only when asked to.
    public static Vector2 ClampToBounds(Vector2 position, (Vector2 center, Vector2 extents) characterBounds, bool clampX)
    {
        if (GetActiveAreaBounds() is not { } active) return position;
        var area = active.GetBounds();
        var (low, high) = (area.Min + characterBounds.extents - characterBounds.center, area.Max - characterBounds.extents - characterBounds.center);
        if (clampX && low.X <= high.X) position.X = Math.Clamp(position.X, low.X, high.X);
        if (low.Y <= high.Y) position.Y = Math.Clamp(position.Y, low.Y, high.Y);
        return position;
    }
}

/// Keeps a character inside the play area.
public sealed class CharacterBoundsController : Component
{
    public bool isBounded = true;
}
