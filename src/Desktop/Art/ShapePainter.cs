using SkiaSharp;

namespace Tolvane.Desktop.Art;

/// Paints shapes in their colours, or as white silhouettes grown by some units: outlines and lit edges come from those.
static class ShapePainter
{
    public static void Paint(this Shape shape, SKCanvas canvas) => Visit(shape, canvas, PaintPath, 0);

    public static void PaintWhite(this Shape shape, SKCanvas canvas, float grow) => Visit(shape, canvas, PaintSilhouette, grow);

    /// The shape's own place is left to the caller.
    static void Visit(Shape shape, SKCanvas canvas, Action<SKCanvas, Shape, float> paint, float grow)
    {
        if (shape.Clip != null) canvas.ClipPath(shape.Clip, antialias: true);
        if (shape.Path != null) paint(canvas, shape, grow);
        foreach (var part in shape.Parts)
        {
            canvas.Save();
            canvas.Concat(part.Place);
            Visit(part, canvas, paint, grow);
            canvas.Restore();
        }
    }

    static void PaintSilhouette(SKCanvas canvas, Shape shape, float grow)
    {
        var style = shape.Style;
        if (style.IsOnPaint || style.HasNoInk) return;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = style.Cap,
        };
        if (shape.Fill != null)
        {
            paint.Style = grow > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            paint.StrokeWidth = grow * 2;
            canvas.DrawPath(shape.Path!, paint);
        }
        if (shape.Stroke == null) return;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = style.StrokeWidth + grow * 2;
        canvas.DrawPath(shape.Path!, paint);
    }

    static void PaintPath(SKCanvas canvas, Shape shape, float grow)
    {
        var (path, style) = (shape.Path!, shape.Style);
        if (shape.Fill is { } fill)
        {
            canvas.DrawPath(path, fill);
            // Gradients are lit as they are drawn, and a tone is itself a shade.
            if (fill.Shader == null && style.Tone == 0)
            {
                if (style.Cel != default)
                {
                    var shade = style.Shade != null ? SKColor.Parse(style.Shade).Fade(style.Opacity) : Tones.Shade(fill.Color);
                    PaintEdge(canvas, path, fill, shade, style.Cel);
                }
                if (style.Glint != default) PaintEdge(canvas, path, fill, Tones.Shine(fill.Color), new(-style.Glint.X, -style.Glint.Y));
            }
        }
        if (shape.Stroke != null) canvas.DrawPath(path, shape.Stroke);
    }

    /// What a copy of the shape, shifted towards the light, leaves uncovered.
    static void PaintEdge(SKCanvas canvas, SKPath path, SKPaint fill, SKColor color, SKPoint shift)
    {
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        canvas.Translate(shift);
        canvas.ClipPath(path, SKClipOperation.Difference, true);
        using var paint = new SKPaint { Color = color, BlendMode = fill.BlendMode };
        canvas.DrawPaint(paint);
        canvas.Restore();
    }
}
