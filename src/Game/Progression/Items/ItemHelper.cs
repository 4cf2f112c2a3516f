using Tolvane.Core;

namespace Tolvane.Progression;

public static class ItemHelper
{
    /// <summary>Separates gold from the other items. If there are several pairs of gold, only the last one is returned.</summary>
    public static void SeparateGoldFromItems(
        IEnumerable<ItemAmountPair> goldAndItems, out ItemAmountPair? gold, out List<ItemAmountPair> items)
    {
        gold = null;
        items = [];
        foreach (var pair in goldAndItems)
        {
            if (pair.inventoryItem.id == GlobalConstants.GOLD_ID) gold = pair;
            else items.Add(pair);
        }
    }
}
