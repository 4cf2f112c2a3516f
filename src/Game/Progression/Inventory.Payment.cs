using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Core.Localization;
using Tolvane.Menus;

namespace Tolvane.Progression;

/// Costs. An empty one, or none, is free.
public sealed partial class Inventory
{
    // To be paid or given
    public ItemAmountPair Gold(int amount) => new(GetItem(GlobalConstants.GOLD_ID)!, amount);
    public ItemAmountPair Gems(int amount) => new(GetItem(GlobalConstants.GEM_ID)!, amount);

    /// Pays all of these costs, or none of them if something is missing.
    public bool TryPay(IEnumerable<ItemAmountPair?> costs, bool showNotif = false)
    {
        if (!CanPay(costs, showNotif)) return false;
        foreach (var cost in costs)
            if (cost is { IsEmpty: false }) AddItem(cost.inventoryItem, Saturating.Negate(cost.amount));
        return true;
    }

    /// The toast names the first thing that is missing. For anything but gems and gold it is `itemTerm`, with the item's name as {0}.
    public bool CanPay(IEnumerable<ItemAmountPair?> costs, bool showNotif = false, string itemTerm = "NOT_ENOUGH_ITEM")
    {
        if (GetMissing(costs) is not [var missing, ..]) return true;
        if (showNotif) Notif.Show(Refusal(missing.inventoryItem, itemTerm));
        return false;
    }

    /// In the order of the costs. Those of the same item add up.
    public ItemAmountPair[] GetMissing(IEnumerable<ItemAmountPair?> costs) =>
    [
        .. costs.OfType<ItemAmountPair>().Where(static cost => !cost.IsEmpty).GroupBy(static cost => cost.inventoryItem)
            .Select(cost => new ItemAmountPair(cost.Key, Saturating.ToInt(cost.Sum(static part => (long)part.amount) - GetItemCount(cost.Key))))
            .Where(static missing => missing.amount > 0),
    ];

    static string Refusal(InventoryItem missing, string itemTerm) => missing.id switch
    {
        GlobalConstants.GEM_ID => LocalizationTermConstants.GetLocalized(LocalizationTermConstants.NOT_ENOUGH_GEMS),
        GlobalConstants.GOLD_ID => LocalizationTermConstants.GetLocalized(LocalizationTermConstants.NOT_ENOUGH_GOLD),
        _ => LocalizationTermConstants.Format(itemTerm, missing.GetLocalName()),
    };
}
