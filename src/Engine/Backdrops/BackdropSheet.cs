using System.Collections.Immutable;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Backdrops;

/// The pixels of looks that are seen from the same stretches of a backdrop, so that a fight only needs those of its own place.
public sealed class BackdropSheet(Backdrop backdrop, string folder, int[] looks) : Artwork
{
    /// Large parts on one page, so that a page stays small enough for every graphics card.
    const int MostLooks = 32;

    /// As wide as most rooms, which show a little of their neighbours.
    const float Stretch = 12, Beside = 3;

    public Backdrop Backdrop { get; } = backdrop;

    /// Where the drawings lie that the backdrop takes its parts from.
    public string Folder { get; } = folder;

    /// Their numbers in the backdrop.
    public ImmutableArray<int> Looks { get; } = [.. looks];

    /// In the order of the looks.
    public Stamp[] Stamps { get; private set; } = [];

    protected override void TakeStamps(int page, Stamp[] stamps) => Stamps = stamps;

    /// The whole backdrop.
    public static IEnumerable<BackdropSheet> Divide(Backdrop backdrop, string folder)
    {
        var stretches = new bool[(int)(backdrop.Width / Stretch)][];
        for (var i = 0; i < stretches.Length; i++) stretches[i] = Composer.FindLooks(backdrop, Stretch * i - Beside, Stretch * (i + 1) + Beside);
        return Enumerable.Range(0, backdrop.Looks.Count).GroupBy(Places).SelectMany(static looks => looks.Chunk(MostLooks))
            .Select(looks => new BackdropSheet(backdrop, folder, looks));

        // One bit for each stretch. An arena is seen as a whole.
        int Places(int look) => stretches.Length < 3 ? 0 : stretches.Index().Sum(stretch => stretch.Item[look] ? 1 << stretch.Index : 0);
    }
}
