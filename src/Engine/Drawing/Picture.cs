using System.Numerics;

namespace Tolvane.Engine.Drawing;

/// A picture by name. The rules may read its name and size at any time; its pixels arrive once the window has baked them,
/// until then nothing is drawn. Without a window it stays a name and a size.
public sealed class Picture : Asset
{
    /// One white unit square around its middle, always ready: plain shapes are tinted and stretched from it.
    public static readonly Picture Plain = new("plain", Vector2.One, new(0.5f)) { Page = DrawList.WhitePage };

    public Picture(string name, Vector2 size, Vector2 pivot = default)
    {
        Name = name;
        Size = size;
        Pivot = pivot;
    }

    /// In world units, or in interface units for what is drawn on a canvas.
    public Vector2 Size { get; }

    /// The point that lies on the drawing object's position, from the lower left corner, as a share of the size.
    public Vector2 Pivot { get; }

    /// The texture that holds the pixels, and the place there: set by the window, -1 before.
    public int Page { get; private set; } = -1;
    public Vector2 UpperLeft { get; private set; }
    public Vector2 LowerRight { get; private set; }

    public bool IsReady => Page >= 0;

    /// Set for the picture of an icon.
    public string? IconName { get; internal set; }

    internal Artwork? Artwork { get; init; }

    /// Call each frame while it is shown: what goes unused is evicted, and baked again on demand.
    public void Need() => Artwork?.Need();

    public void Place(int page, Vector2 upperLeft, Vector2 lowerRight)
    {
        Page = page;
        UpperLeft = upperLeft;
        LowerRight = lowerRight;
    }

    public void Withdraw() => Page = -1;
}
