using System.Numerics;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

static class Arrowheads
{
    /// A triangle; `way` leads from the middle of its base to its tip.
    public static void Arrowhead(this Brush brush, Vector2 tip, Vector2 way, float halfWidth, Color color)
    {
        var across = Vector2.Normalize(new(-way.Y, way.X)) * halfWidth;
        brush.Shape([tip, tip - way - across, tip - way + across], color);
    }
}
