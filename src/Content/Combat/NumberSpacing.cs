using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Content.Combat;

/// Draws a new damage number at the nearest spot where it covers no other. All numbers rise at the same speed, so they stay apart.
public sealed class NumberSpacing : Component
{
    /// The width of a digit and the height of a line with their outline, in capital heights, at the top of the pop.
    const float DigitWidth = 1.05f, LineHeight = 1.6f;

    /// In widths and heights of the number, nearest first.
    static readonly Vector2[] Spots =
    [
        .. from x in Enumerable.Range(-6, 13)
           from y in Enumerable.Range(0, 7)
           let spot = new Vector2(x / 2f, y / 2f * 1.05f)
           orderby (spot * new Vector2(1.6f, 1)).LengthSquared()
           select spot,
    ];

    public WorldText letters = null!;

    /// Between the number's node and its letters, which the clip moves.
    public SceneNode shift = null!;

    List<NumberSpacing> showing = null!;

    public Vector2 Size => new Vector2(letters.content.Length * DigitWidth + 0.3f, LineHeight) * letters.size;

    sealed class Showing : List<NumberSpacing>;

    protected override void Awake() => showing = App.State<Showing>();

    protected override void OnEnable()
    {
        shift.Position = FindFreeShift();
        showing.Add(this);
    }

    protected override void OnDisable() => showing.Remove(this);

    Vector2 FindFreeShift()
    {
        var size = Size;
        foreach (var spot in Spots)
            if (IsFree(Node.WorldPosition + spot * size, size)) return spot * size;
        return Vector2.Zero;
    }

    bool IsFree(Vector2 place, Vector2 size)
    {
        foreach (var other in showing)
        {
            var gap = Vector2.Abs(other.letters.Node.WorldPosition - place) - (other.Size + size) / 2;
            if (gap.X < 0 && gap.Y < 0) return false;
        }
        return true;
    }
}
