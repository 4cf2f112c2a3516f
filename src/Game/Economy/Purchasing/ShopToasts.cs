using Tolvane.Core.Localization;
using Tolvane.Menus;

namespace Tolvane.Economy;

public static class ShopToasts
{
    public static void Show(string term, float seconds = 1) => Notif.Show(LocalizationTermConstants.GetLocalized(term), seconds);
}
