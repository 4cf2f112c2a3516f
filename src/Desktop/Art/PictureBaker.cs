using SkiaSharp;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Puppets;

namespace Tolvane.Desktop.Art;

/// Paints the pictures of a sheet, cut off at their boxes.
static class PictureBaker
{
    static readonly SKColor Ink = new(0x1b, 0x10, 0x2b);

    public static Baked Bake(PictureSheet sheet, Drawing plain, float pixelsPerUnit)
    {
        var drawing = plain.Dress(new Skin(sheet.Skin).Palette, []);
        var page = new PageBaker();
        foreach (var (index, group) in drawing.Groups.Index())
        {
            var box = sheet.BoxOf(index);
            var detail = Drawing.Number(group, "detail", 1);
            var ink = sheet.HoldsIcons ? IconSet.InkWidth : Drawing.Number(group, "ink", Drawing.Number(drawing.Root, "ink"));
            var shape = drawing.Read(group);
            page.Add(SKRect.Create(box.X, box.Y, box.Z, box.W), pixelsPerUnit * detail, canvas => PaintInked(canvas, shape, ink));
        }
        return page.Bake();
    }

    /// The shape with a line of this width around it.
    public static void PaintInked(SKCanvas canvas, Shape shape, float width)
    {
        if (width > 0)
        {
            using var ink = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Ink, SKBlendMode.SrcIn) };
            canvas.SaveLayer(ink);
            shape.PaintWhite(canvas, width);
            canvas.Restore();
        }
        shape.Paint(canvas);
    }
}
