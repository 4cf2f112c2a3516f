using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;

namespace Tolvane.Progression.BrawlerScreen;

/// A row of the profile that offers an unlock, a level or a higher cap: the items needed, and a button with its price.
public sealed class GrowthOffer : Component
{
    public Icon itemIcon = null!, currency = null!;
    public ProgressBar progress = null!;
    public Text costText = null!;
    public StateSwitch button = null!;

    /// The sign of what it costs besides the items.
    public string money = "";

    /// A button that looks disabled can still be pressed, for the toast that says why.
    public void Show(InventoryItem item, int needed, InventoryItem payment, int cost, bool isEnabled, bool isShown)
    {
        var hasItems = Inventory.Instance.HasItem(item, needed);
        itemIcon.name = item.icon;
        progress.Set(Inventory.Instance.GetItemCount(item), needed);
        progress.count.Get<StateSwitch>().Allow(isEnabled || hasItems);
        // Without such a cost the items are the price.
        currency.name = cost > 0 ? money : item.icon;
        costText.Content = $"{(cost > 0 ? cost : needed)}";
        button.Allow(isEnabled, cost > 0 ? Inventory.Instance.HasItem(payment, cost) : hasItems);
        Node.IsActive = isShown;
    }
}
