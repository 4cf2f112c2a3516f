using System.Numerics;

namespace Tolvane.Engine.Backdrops;

/// A place where fights happen: layers of drawn parts that scroll at different speeds, read from a .backdrop file.
///
/// How a window shows it:
/// 1. Bake every entry of Looks once: the group of that name from the drawing files in Libraries, at
///    pixels per world unit / UnitsPerWorldUnit * the group's "detail" (1 when absent), with the look's colours as palette,
///    leaving out groups whose "only" names none of the look's switches. Pack pages in the order of Looks, which is the order
///    of drawing. A group marked flush="1" is stretched: its texture ends exactly at the drawing's bounds, without the
///    transparent border that others need, and is read half a texel inside them.
/// 2. Each frame call Composer.Compose for the layers behind the fighters and again for those in front of them, and draw
///    the quads as they come. PartQuad.ToWorld takes drawing units (y down, the group's own origin) to the world (y up).
public sealed class Backdrop
{
    /// The size of the drawings: one screen of 10.67 x 6 world units is a drawing of 1280 x 720.
    public const float UnitsPerWorldUnit = 120;

    /// What the camera looks at when the backdrop lies as it is written: the middle of the first screen.
    public static readonly Vector2 FirstView = new(5.33f, 2);

    public required string Name { get; init; }
    public float Width { get; init; }

    /// The name of its ambient loop.
    public string? Sound { get; init; }
    public IReadOnlyList<string> Libraries { get; init; } = [];
    public IReadOnlyList<PartLook> Looks { get; init; } = [];
    public IReadOnlyList<BackdropLayer> Layers { get; init; } = [];
    public IReadOnlyList<BackdropLight> Lights { get; init; } = [];
    public IReadOnlyList<BackdropEntry> Entries { get; init; } = [];

    /// The light a fighter stands in: blends between the lights written left and right of it.
    public BackdropLight LightAt(float x)
    {
        for (var i = 1; i < Lights.Count; i++)
        {
            if (Lights[i].X < x) continue;
            var left = Lights[i - 1];
            var right = Lights[i];
            return BackdropLight.Lerp(left, right, Math.Clamp((x - left.X) / MathF.Max(right.X - left.X, 0.01f), 0, 1));
        }
        return Lights[^1];
    }
}

/// One drawing with its switches and palette. Equal keys are the same picture, also across backdrops.
public sealed record PartLook(string Name, IReadOnlyList<string> Switches, IReadOnlyDictionary<string, string> Colours)
{
    public string Key { get; } = string.Join(' ', [Name, .. Switches, .. Colours.OrderBy(c => c.Key).Select(c => c.Key + c.Value)]);
}

/// Speed 1 moves with the world, 0 stays with the camera, above 1 rushes by. A mirror shows another layer upside down
/// below its line, as a wet floor does.
public sealed record BackdropLayer(string Name, float Speed, bool InFront, IReadOnlyList<BackdropPart> Parts, LayerMirror? Mirror);

public sealed record LayerMirror(BackdropLayer Of, float Line, float Squash, Vector4 Tint);

/// Colours are red, green, blue, alpha from 0 to 1, not premultiplied.
public readonly record struct BackdropLight(float X, Vector4 Ink, Vector4 Rim, Vector2 RimFrom, Vector4 Near, Vector4 Far, Vector4 Shadow)
{
    public static BackdropLight Lerp(in BackdropLight a, in BackdropLight b, float share) => new(
        a.X + (b.X - a.X) * share, Vector4.Lerp(a.Ink, b.Ink, share), Vector4.Lerp(a.Rim, b.Rim, share),
        Vector2.Lerp(a.RimFrom, b.RimFrom, share), Vector4.Lerp(a.Near, b.Near, share), Vector4.Lerp(a.Far, b.Far, share),
        Vector4.Lerp(a.Shadow, b.Shadow, share));
}

/// Out of a dark doorway, over an edge from behind it, or down from under one.
public enum EntryWay { Door, Over, Under }

/// Where somebody can come into a fight: the middle of the doorway's foot or of that edge.
public readonly record struct BackdropEntry(EntryWay Way, Vector2 Place);
