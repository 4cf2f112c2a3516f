using System.Numerics;
using Tolvane.Engine;

namespace Tolvane.Content.PlayScreen;

/// Places the active shortcuts from the upper right corner. In a wide window five go down the edge and the rest along the top;
/// in an upright one they fill rows of five.
sealed class ShortcutRail : Component
{
    const int InLine = 5;
    const float Across = 94, Down = 86;

    protected override void LateUpdate()
    {
        var place = 0;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (Node.Children[i] is not { IsActive: true, Rect: { } rect }) continue;
            rect.Anchor = Vector2.One;
            rect.AnchoredPosition = App.Screen.IsUpright ? -Upright(place) : -Wide(place);
            place++;
        }
    }

    static Vector2 Wide(int place) => place < InLine ? new(58, 116 + place * Down) : new(58 + (place - InLine + 1) * Across, 132);
    static Vector2 Upright(int place) => new(56 + place % InLine * Across, 176 + place / InLine * Down);
}
