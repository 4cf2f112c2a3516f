using System.Numerics;

namespace Tolvane.Engine.Backdrops;

/// A part at its place, in world units and degrees. Count > 1 repeats it, each a Step further.
public sealed record BackdropPart(int Look, Vector2 Position)
{
    public Vector2 Scale { get; init; } = Vector2.One;
    public float Turn { get; init; }

    /// How far it runs to the left for each unit downwards, whatever its scale: the slant of what lies on the floor.
    public float Lean { get; init; }
    public Vector4 Tint { get; init; } = Vector4.One;
    public PartBlend Blend { get; init; }
    public int Count { get; init; } = 1;
    public Vector2 Step { get; init; }
    public IReadOnlyList<Motion> Motions { get; init; } = [];

    /// Set for somebody who watches the fight; Look is then his calm one.
    public OnlookerLooks? Onlooker { get; init; }

    /// The same part as a member of a group that stands somewhere else.
    public BackdropPart Within(BackdropPart group) => this with
    {
        Position = group.Position + Position * group.Scale,
        Scale = Scale * group.Scale,
        Turn = group.Scale.X < 0 ? -Turn : Turn,
        Tint = Tint * group.Tint,
        Step = Step * group.Scale,
    };
}

/// One picture to draw now. The tint is not premultiplied.
public readonly record struct PartQuad(int Look, Matrix3x2 ToWorld, Vector4 Tint, PartBlend Blend);

/// What a part does to the picture behind it.
public enum PartBlend
{
    Covers,

    /// Adds its colour: light in the air.
    Glows,

    /// Brightens and colours what is there and keeps its pattern: light on a surface.
    Lights,

    /// Multiplies by its colour.
    Shades,
}
