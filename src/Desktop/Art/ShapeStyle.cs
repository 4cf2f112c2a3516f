using SkiaSharp;

namespace Tolvane.Desktop.Art;

/// How a shape is painted; groups hand theirs down. Beside the usual attributes of a drawing there are ours:
///   cel="x y"          two tones: the side away from the light (x y points to it) takes the shade, as wide as the vector is long
///   glint="x y"        a thin shine on the lit edge
///   shade="#rrggbb"    another shade than the usual one
///   tone="-1|1"        the fill's own shade or shine, for folds and muscles
///   on="1"             only where the part already has paint, so a sloppy fold needs no exact edge
///   noink="1"          no outline round it
///   blur="r"  blend="add|mul|screen"
/// For scenery; only edge is handed down:
///   edge="w"           a line of its own darker colour round every solid fill, and a lit upper lip
///   depth="x y"        the shape is the front of a block that reaches back by this much: a lit top, a shaded side
///   drop="x y"         casts a hard shadow this far onto what the part has painted before it
///   surface="tin"      the pattern and wear of a material, see Surface
readonly record struct ShapeStyle(string Fill, string Stroke)
{
    public static readonly ShapeStyle Default = new("#000000", "none")
    {
        StrokeWidth = 1,
        Cap = SKStrokeCap.Round,
        Join = SKStrokeJoin.Round,
        Opacity = 1,
        Blend = SKBlendMode.SrcOver,
    };

    public float StrokeWidth { get; init; }
    public SKStrokeCap Cap { get; init; }
    public SKStrokeJoin Join { get; init; }
    public float Opacity { get; init; }
    public SKPoint Cel { get; init; }
    public SKPoint Glint { get; init; }
    public float Edge { get; init; }
    public SKPoint Depth { get; init; }
    public SKPoint Drop { get; init; }
    public Surface Surface { get; init; }
    public string? Shade { get; init; }
    public int Tone { get; init; }
    public bool IsOnPaint { get; init; }
    public bool HasNoInk { get; init; }
    public float Blur { get; init; }
    public SKBlendMode Blend { get; init; }
}
