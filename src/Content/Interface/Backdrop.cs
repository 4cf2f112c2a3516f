using System.Numerics;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// The night behind the menus: a slanted band of colour over violet, and halftone dots that thin out upwards.
public sealed class Backdrop : Graphic
{
    public Tone night = Tone.Of("#2a1a5c", "#211452", "#211452", "#150f38");
    public Color? band;
    public Color dots = Color.Parse("#3c2a7a8c");

    protected override void Draw(Brush brush)
    {
        var (min, max) = (Node.Rect!.Min, Node.Rect.Max);
        Span<Vector2> corners = [new(min.X, max.Y), max, new(max.X, min.Y), min];
        brush.Shape(corners, night.Top.Fade(color.A / 255f), night.Bottom.Fade(color.A / 255f), min.Y, max.Y);
        if (band is { } hot) DrawBand(brush, min, max, hot);
        DrawDots(brush, min, max);
    }

    static void DrawBand(Brush brush, Vector2 min, Vector2 max, Color hot)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        var height = max.Y - min.Y;
        Look.Lean(corners, new(min.X - height * 0.3f, min.Y), new(min.X + height * 0.85f, max.Y), 0.29f);
        brush.Shape(corners, hot);
        Look.Lean(corners, new(min.X + height * 0.58f, min.Y), new(min.X + height * 0.89f, max.Y), 0.29f);
        brush.Shape(corners, Look.Gold);
    }

    void DrawDots(Brush brush, Vector2 min, Vector2 max)
    {
        const float Step = 28;
        const int Rows = 8;
        Span<Vector2> round = stackalloc Vector2[10];
        for (var row = 0; row < Rows; row++)
        {
            var radius = 9f - row;
            for (var x = min.X + (row & 1) * Step / 2; x < max.X + Step; x += Step)
            {
                for (var i = 0; i < round.Length; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / round.Length);
                    round[i] = new(x + cos * radius, min.Y + row * Step * 0.72f + sin * radius);
                }
                brush.Shape(round, dots);
            }
        }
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
