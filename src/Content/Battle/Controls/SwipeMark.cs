using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// <summary>A triangle that fills its rectangle. It is drawn at the head and at the tail of the arrow for a swipe.</summary>
sealed class SwipeMark : Graphic
{
    public bool isTail;

    protected override void Draw(Brush brush)
    {
        var size = Node.Rect!.Size;
        if (size.X > 0) brush.Arrowhead(default, new(isTail ? -size.X : size.X, 0), size.Y / 2, color);
    }
}
