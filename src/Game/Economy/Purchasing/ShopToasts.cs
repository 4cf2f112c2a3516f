using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Menus;
using Tolvane.Progression;

namespace Tolvane.Economy;

public static class ShopToasts
{
    public static void Show(string term, float seconds = 1) => Notif.Show(LocalizationTermConstants.GetLocalized(term), seconds);

    public static void NotEnough(InventoryItem currency)
    {
        if (currency.id == GlobalConstants.GEM_ID) Show(LocalizationTermConstants.NOT_ENOUGH_GEMS);
        else if (currency.id == GlobalConstants.GOLD_ID) Show(LocalizationTermConstants.NOT_ENOUGH_GOLD);
        else Notif.Show("Not enough " + currency.Name, 1);
    }
}
