using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// Darkens what lies behind a pop-up and keeps fingers off it.
public sealed class Shade : Graphic
{
    public Shade() => color = Color.Parse("#120a24c8");

    protected override void Draw(Brush brush)
    {
        var min = Node.Rect!.Min;
        var max = Node.Rect.Max;
        brush.Shape([new(min.X, max.Y), max, new(max.X, min.Y), min], color);
    }
}
