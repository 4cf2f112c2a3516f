using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Backdrops;

/// The pixels of some neighbouring looks of a backdrop: a whole one may be too large for one page.
public sealed class BackdropSheet(Backdrop backdrop, string folder, int firstLook, int lookCount) : Artwork
{
    /// Large parts on one page, so that a page stays small enough for every graphics card.
    public const int MostLooks = 32;

    public Backdrop Backdrop { get; } = backdrop;

    /// Where the drawings lie that the backdrop takes its parts from.
    public string Folder { get; } = folder;
    public int FirstLook { get; } = firstLook;
    public IEnumerable<PartLook> Looks => Backdrop.Looks.Skip(FirstLook).Take(lookCount);
    public Stamp[] Stamps { get; private set; } = [];

    protected override void TakeStamps(int page, Stamp[] stamps) => Stamps = stamps;
}
