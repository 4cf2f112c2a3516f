using SkiaSharp;
using Tolvane.Engine.Drawing;

namespace Tolvane.Desktop.Art;

/// Paints the pictures of a sheet, cut off at their boxes.
static class PictureBaker
{
    public static Baked Bake(PictureSheet sheet, Drawing drawing, float pixelsPerUnit)
    {
        var page = new PageBaker();
        foreach (var (index, group) in drawing.Groups.Index())
        {
            var box = sheet.BoxOf(index);
            var detail = Drawing.Number(group, "detail", 1);
            page.Add(SKRect.Create(box.X, box.Y, box.Z, box.W), pixelsPerUnit * detail, drawing.Read(group).Paint);
        }
        return page.Bake();
    }
}
