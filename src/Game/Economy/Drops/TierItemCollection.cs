using Tolvane.Engine;
using Tolvane.Progression;

namespace Tolvane.Economy;

/// A reward whose item is one of several candidates.
public readonly record struct TierItemDrops(string name, InventoryItem[] inventoryItem, int amount);

/// The rewards of one star tier. Each feature picks its tier itself.
public sealed class TierItemCollection : Asset
{
    /// The star total that a player must exceed.
    public int minTierRequirement = 30;
    public ItemAmountPair[] items = [];
    public TierItemDrops[] itemDrops = [];
}
