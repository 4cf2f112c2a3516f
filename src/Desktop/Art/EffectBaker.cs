namespace Tolvane.Desktop.Art;

/// Paints every drawing of every effect of a file.
static class EffectBaker
{
    /// Sparks are often shown larger than they are drawn.
    const float Detail = 1.25f;

    public static Baked Bake(Drawing drawing, float pixelsPerUnit)
    {
        var page = new PageBaker();
        foreach (var effect in drawing.Groups)
            foreach (var moment in effect.Elements())
            {
                var shape = drawing.Read(moment);
                page.Add(shape.Bounds, pixelsPerUnit * Detail, shape.Paint);
            }
        return page.Bake();
    }
}
