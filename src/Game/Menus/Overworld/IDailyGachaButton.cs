namespace Tolvane.Menus;

/// What the overworld's shortcut and the reward popup need of the premium shop's daily jar.
public interface IDailyGachaButton
{
    bool CanBuyItem();
    void OnClick();

    /// The extra draw that an ad pays for.
    void WatchAdBuy();
}
