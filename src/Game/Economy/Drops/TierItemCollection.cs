using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Economy;

/// A reward whose item is one of several candidates.
public readonly record struct TierItemDrops(string name, InventoryItem[] inventoryItem, int amount);

/// The rewards of one star tier.
public sealed class TierItemCollection : Asset
{
    /// The star total that a player must exceed.
    public int minTierRequirement = 30;
    public ItemAmountPair[] items = [];
    public TierItemDrops[] itemDrops = [];

    /// The last tier that the player's story stars exceed, or else the first.
    public static TierItemCollection ForStoryStars(TierItemCollection[] ascending)
    {
        var stars = ChapterManager.instance?.GetStoryStars() ?? 0;
        return ascending.LastOrDefault(tier => tier.minTierRequirement < stars, ascending[0]);
    }
}
