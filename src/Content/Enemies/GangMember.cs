using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;

namespace Tolvane.Content.Enemies;

/// Each enemy of a kind with several outfits wears the next one, so that those who fight side by side are no twins.
sealed class GangMember : Component
{
    bool isDressed;

    protected override void Awake()
    {
        var body = Get<PuppetRenderer>();
        var outfits = Wardrobe.OutfitsOf(body.figure, body.skin);
        var counts = App.State<Gang>().Counts;
        var number = counts.GetValueOrDefault(body.figure);
        counts[body.figure] = number + 1;
        body.Dress(body.figure, outfits[number % outfits.Length], body.views);
        isDressed = true;
    }

    protected override void AskForArt(ArtLibrary library)
    {
        if (isDressed) return;
        var body = Get<PuppetRenderer>();
        foreach (var outfit in Wardrobe.OutfitsOf(body.figure, body.skin)) library.Rig(body.figure, outfit).Need();
    }

    sealed class Gang
    {
        public readonly Dictionary<string, int> Counts = [];
    }
}
