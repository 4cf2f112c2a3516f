using System.Numerics;

namespace Tolvane.Engine.Puppets;

/// A place in the figure where a part is drawn. The far limbs have bones of their own even when they borrow the near drawings.
public sealed class Bone
{
    public required string Name { get; init; }
    public required int Index { get; init; }

    /// The joint in the drawing as it stands.
    public required Vector2 Pivot { get; init; }

    /// The bone it hangs on, or -1 when the pose places it.
    public int Parent { get; set; } = -1;

    /// How much it swings by itself; 0 is stiff. Hang is the direction it is drawn in, Limit how far it may turn away.
    public float Sway { get; init; }
    public float Hang { get; init; } = 90;
    public float Limit { get; init; } = 180;

    /// The drawing for each look of the figure, -1 where there is none.
    public required int[] Drawings { get; init; }

    /// Places of its free joint in a pose's values; -1 where no clip of the figure moves it.
    public int Turn { get; set; } = -1;
    public int ShiftX { get; set; } = -1;
    public int ShiftY { get; set; } = -1;
    public int Grow { get; set; } = -1;
}
