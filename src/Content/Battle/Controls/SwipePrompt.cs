using System.Numerics;
using Tolvane.Content.Interface;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// A fingertip that slides between two arrows.
sealed class SwipePrompt : Graphic
{
    public SwipePrompt() => catchesTouches = false;

    protected override void Draw(Brush brush)
    {
        var reach = Node.Rect!.Size.X / 2;
        var swing = MathF.Sin((float)Time.RealNow * 7);
        brush.Shape([new(-reach + 36, 10), new(reach - 36, 10), new(reach - 36, -10), new(-reach + 36, -10)], Look.Ink);
        for (var side = -1; side <= 1; side += 2)
        {
            brush.Arrowhead(new(side * reach, 0), new(side * 48, 0), 36, Look.Ink);
            brush.Arrowhead(new(side * (reach - 9), 0), new(side * 34, 0), 25, swing * side > 0 ? Look.Gold : Look.Words);
        }
        brush.Shape([new(-reach + 40, 5), new(reach - 40, 5), new(reach - 40, -5), new(-reach + 40, -5)], Look.Words);
        var fingertip = new Vector2(swing * (reach - 70), 0);
        brush.Ring(fingertip, 0, 26, 0, 1, Look.Ink);
        brush.Ring(fingertip, 0, 21, 0, 1, Look.Gold);
    }
}
