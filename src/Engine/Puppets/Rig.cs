using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Puppets;

/// A figure in one set of colours. Its pixels arrive once the window has baked them; until then it draws nothing.
public sealed class Rig(Figure figure, string skin = "", float detail = 1) : Asset
{
    public Figure Figure { get; } = figure;

    /// Replaced colours of its palette, as written in the drawing: "mask:#ff5f8f; shorts:#2f6f8a". Empty for its own.
    public string Skin { get; } = skin;

    /// 1 for the size of a battle; more for figures that fill a screen.
    public float Detail { get; } = detail;

    public int Page { get; private set; } = -1;
    public bool IsReady => Page >= 0;

    /// One entry for each drawing of the skeleton.
    public PartStamps[] Parts { get; private set; } = [];

    /// A soft-edged band for smears and a soft disc for the shadow under the feet, on the same page as the parts.
    public Stamp Band { get; private set; }
    public Stamp Disc { get; private set; }

    public void Place(int page, PartStamps[] parts, Stamp band, Stamp disc) => (Page, Parts, Band, Disc) = (page, parts, band, disc);

    public void Withdraw() => Page = -1;
}
