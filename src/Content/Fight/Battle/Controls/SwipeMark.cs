using Tolvane.Engine.Interface;

namespace Tolvane.Content.Fight.Battle;

/// <summary>A triangle that fills its rectangle: the head of the arrow for a swipe, or its tail, which points the other way.</summary>
sealed class SwipeMark : Graphic
{
    public bool isTail;

    protected override void Draw(Brush brush)
    {
        var size = Node.Rect.Size;
        if (size.X > 0) brush.Arrowhead(default, new(isTail ? -size.X : size.X, 0), size.Y / 2, color);
    }
}
