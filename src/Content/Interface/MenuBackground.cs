using System.Numerics;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// The night behind the menus: a slanted band of colour over violet, and halftone dots that thin out upwards.
public sealed class MenuBackground : Graphic
{
    /// The dots on the band, as a share of its colour.
    static readonly Color BandDots = Color.Parse("#d88c90");

    public Tone night = Tone.Of("#2a1a5c", "#211452", "#211452", "#150f38");
    public Color? band;
    public Color dots = Color.Parse("#3c2a7a8c");

    protected override void Draw(Brush brush)
    {
        var (min, max) = (Node.Rect!.Min, Node.Rect.Max);
        Span<Vector2> corners = [new(min.X, max.Y), max, new(max.X, min.Y), min];
        brush.Shape(corners, night.Top.Fade(color.A / 255f), night.Bottom.Fade(color.A / 255f), min.Y, max.Y);
        for (var row = 0; row < DotRows; row++) DrawDots(brush, min.Y + row * DotStep * 0.72f, 9 - row, row, min.X, max.X, dots);
        if (band is { } hot) DrawBand(brush, min, max, hot);
    }

    /// Where somebody poses: at the left, so that words have the right side for themselves.
    void DrawBand(Brush brush, Vector2 min, Vector2 max, Color hot)
    {
        const float Slant = 0.29f;
        Span<Vector2> corners = stackalloc Vector2[4];
        var height = max.Y - min.Y;
        var reach = MathF.Min(height * 0.85f, (max.X - min.X) * 0.5f);
        Look.Lean(corners, new(min.X - height * Slant - 20, min.Y), new(min.X + reach, max.Y), Slant);
        brush.Shape(corners, hot);
        var shade = hot * BandDots;
        for (var row = 0; row < DotRows; row++)
        {
            var y = max.Y - row * DotStep * 0.72f;
            DrawDots(brush, y, 9 - row, row, min.X, min.X + reach - (max.Y - y) * Slant - DotStep - 9, shade);
        }
        Look.Lean(corners, new(min.X + reach + 18 - height * Slant, min.Y), new(min.X + reach + 34, max.Y), Slant);
        brush.Shape(corners, Look.Gold);
    }

    const float DotStep = 28;
    const int DotRows = 8;

    static void DrawDots(Brush brush, float y, float radius, int row, float from, float to, Color color)
    {
        for (var x = from + (row & 1) * DotStep / 2; x < to + DotStep; x += DotStep) brush.Dot(new(x, y), radius, color);
    }
}

/// Darkens what lies behind a pop-up and keeps fingers off it.
public sealed class Shade : Graphic
{
    public Shade() => color = Color.Parse("#120a24c8");

    protected override void Draw(Brush brush)
    {
        var (min, max) = (Node.Rect!.Min, Node.Rect.Max);
        Span<Vector2> corners = [new(min.X, max.Y), max, new(max.X, min.Y), min];
        brush.Shape(corners, color);
    }
}
