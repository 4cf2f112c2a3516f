using SkiaSharp;
using Tolvane.Desktop.Art;
using Tolvane.Engine.Drawing;

namespace Tolvane.ArtSheets;

/// Draws what the game would draw, without a graphics card: pages are plain pictures, draw lists end on a canvas.
sealed class PicturePages : IPages
{
    readonly List<SKBitmap?> pages = [MakeWhite(), .. new SKBitmap?[DrawList.FirstFreePage - 1]];

    static SKBitmap MakeWhite()
    {
        var white = new SKBitmap(1, 1);
        white.Erase(SKColors.White);
        return white;
    }

    /// A list that the frame shows as a page of its own.
    public void DrawAside(DrawList list, int page, int width, int height, float scale = 1)
    {
        var picture = new SKBitmap(new SKImageInfo((int)(width * scale), (int)(height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Scale(scale);
            Draw(canvas, list);
        }
        pages[page]?.Dispose();
        pages[page] = picture;
    }

    public int Create(int width, int height)
    {
        pages.Add(new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul)));
        return pages.Count - 1;
    }

    public void Write(int page, SKBitmap pixels, int firstRow, int rows)
    {
        var from = pixels.GetPixelSpan().Slice(firstRow * pixels.RowBytes, rows * pixels.RowBytes);
        from.CopyTo(pages[page]!.GetPixelSpan()[(firstRow * pixels.RowBytes)..]);
    }

    public void Remove(int page)
    {
        pages[page]?.Dispose();
        pages[page] = null;
    }

    public void Draw(SKCanvas canvas, DrawList list)
    {
        foreach (var run in list.Runs)
        {
            var smooth = new SKSamplingOptions(SKFilterMode.Linear);
            using var shader = pages[run.Page]!.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, smooth);
            using var paint = new SKPaint { Shader = shader, BlendMode = ModeOf(run.Blend) };
            canvas.Save();
            if (!run.Clip.IsWhole) canvas.ClipRect(SKRect.Create(run.Clip.X, run.Clip.Y, run.Clip.Width, run.Clip.Height));
            DrawRun(canvas, list, run, paint, new(pages[run.Page]!.Width, pages[run.Page]!.Height));
            canvas.Restore();
        }
    }

    static SKBlendMode ModeOf(Blend blend) => blend switch
    {
        Blend.Add => SKBlendMode.Plus,
        Blend.Multiply => SKBlendMode.Multiply,
        Blend.Erase => SKBlendMode.DstOut,
        _ => SKBlendMode.SrcOver,
    };

    static void DrawRun(SKCanvas canvas, DrawList list, DrawRun run, SKPaint paint, SKSize page)
    {
        var points = new SKPoint[run.QuadCount * 6];
        var places = new SKPoint[points.Length];
        var tints = new SKColor[points.Length];
        ReadOnlySpan<int> corners = [0, 1, 2, 2, 1, 3];
        for (var i = 0; i < points.Length; i++)
        {
            var vertex = list.Vertices[(run.FirstQuad + i / 6) * 4 + corners[i % 6]];
            points[i] = new(vertex.Position.X, vertex.Position.Y);
            places[i] = new(vertex.Texture.X * page.Width, vertex.Texture.Y * page.Height);
            tints[i] = Plain(vertex.Tint);
        }
        using var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, points, places, tints);
        canvas.DrawVertices(vertices, SKBlendMode.Modulate, paint);
    }

    static SKColor Plain(uint premultiplied)
    {
        var alpha = premultiplied >> 24;
        if (alpha == 0) return SKColors.Transparent;
        byte Channel(int shift) => (byte)Math.Min(255, (premultiplied >> shift & 255) * 255 / alpha);
        return new(Channel(0), Channel(8), Channel(16), (byte)alpha);
    }
}
