using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Progression;

namespace Tolvane.Economy;

/// Tells what the player has just received. It is in the inventory by then.
public sealed class RewardMenu
{
    const float Seconds = 2;

    readonly List<ItemAmountPair> rewards = [];

    static List<ItemAmountPair> Rewards => App.Current.State<RewardMenu>().rewards;

    public static void Initialize() => Rewards.Clear();

    public static void AddItem(ItemAmountPair reward)
    {
        if (reward.amount > 0) Rewards.Add(reward);
    }

    public static void Show() =>
        Notif.Show(string.Join("   ", Rewards.Select(static reward =>
            $"{LocalizationTermConstants.GetLocalized(reward.inventoryItem.Name)} +{reward.amount}")), Seconds);
}
