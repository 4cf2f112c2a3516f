using System.Numerics;
using Tolvane.Engine;

namespace Tolvane.Content.Rewards;

/// Lays out the popup's cells: up to four large in one row, more in centred rows of five and four, so that nine are in view.
sealed class RewardRows : Component
{
    public const float ViewHeight = 220;
    const float Gap = 12;
    const float SmallScale = 0.68f;

    public void Arrange(IReadOnlyList<SceneNode> cells)
    {
        var isOneRow = cells.Count <= 5;
        var scale = cells.Count <= 4 ? 1 : isOneRow ? 0.8f : SmallScale;
        var pitch = cells[0].Rect!.Size * scale + new Vector2(Gap);
        var y = isOneRow ? ViewHeight / 2 : (ViewHeight - pitch.Y) / 2;
        var longRow = isOneRow ? cells.Count : Math.Min(5, (cells.Count + 1) / 2);
        for (int first = 0, row = 0; first < cells.Count; row++)
        {
            var length = Math.Min(cells.Count - first, row % 2 == 0 ? longRow : 4);
            for (var i = 0; i < length; i++) Place(cells[first + i], (i - (length - 1) / 2f) * pitch.X, y + row * pitch.Y, scale);
            first += length;
            Node.Rect!.Size = Node.Rect.Size with { Y = 2 * y + row * pitch.Y };
        }
    }

    static void Place(SceneNode cell, float x, float y, float scale)
    {
        cell.Scale = new(scale);
        cell.Rect!.Anchor = new(0.5f, 1);
        cell.Rect.AnchoredPosition = new(x, -y);
    }
}
