using Tolvane.Core.Startup;
using Tolvane.Core.Wiring;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.NoAdsFeature;
using Tolvane.Persistence;
using Tolvane.Progression;
using Tolvane.Quests;
using Tolvane.Tutorial;

namespace Tolvane.Economy;

/// Presents a wild offer when it comes up, and once after each start while its promotion lasts.
public sealed class WildOfferManager : PopUpMenu
{
    const float FirstDelay = 0.5f, RetryDelay = 1.5f;

    public WildOfferController woController = null!;

    readonly List<WildOfferConfig> existingPromos = [];
    readonly List<WildOfferConfig> newPromos = [];

    static WildOfferConfig[] wildOffers => PremiumShop.instance.wildOffers;
    static bool IsFirstOpen => PlayerPrefs.GetInt(FirstOpenInit.Key, 0) == 1;

    public override bool CanShow()
    {
        LoadPromos();
        return newPromos.Count > 0 || (existingPromos.Count > 0 && IsFirstOpen);
    }

    public override void Show() => StartRoutine(IEShow());

    /// The promotion of a new offer starts here, before the player sees it.
    public void LoadPromos()
    {
        existingPromos.Clear();
        newPromos.Clear();
        foreach (var offer in wildOffers.Where(static offer => offer.unlockCondition.IsSatisfied()))
        {
            if (!AreaPackService.IsShown(offer))
            {
                newPromos.Add(offer);
                AreaPackService.Record(offer, purchased: false);
            }
            else if (AreaPackService.IsPromo(offer, out _) && !AreaPackService.IsSold(offer)) existingPromos.Add(offer);
        }
    }

    /// Needs no scene, since a payment may arrive during a battle. What is stored comes before what is shown.
    public static void Purchase(AreaPackConfig pack)
    {
        var offer = GetWildOffer(pack);
        PremiumShop.BuyItems(pack.items, cost: null);
        if (offer != null) AreaPackService.Record(offer, purchased: true);
        AdFreeService.SetDuration(pack.adFreeHourDuration);
        App.Current.Messages.Publish(new UpdateNoAdSettingsEvent());
        foreach (var gems in pack.items.Where(static pair => pair.inventoryItem.currencyType == InventoryItem.CurrencyType.GEM))
            AchievementManager.RegisterEvent(AchievementEvent.BUY_GEMS, gems.amount, replacement: false);
        if (offer != null) Locator.Default.GetService<AreaPackModelService>()?.GetModel(offer).isSold = true;
        PremiumShop.instance.Present(() => RewardMenu.ShowAll([.. pack.items, new(pack.noAdItem, 1)]));
    }

    public static WildOfferConfig? GetWildOffer(AreaPackConfig pack) =>
        Array.Find(wildOffers, offer => offer.areaPackPromo.productID == pack.productID || offer.areaPackRegular.productID == pack.productID);

    /// For developers.
    public static void DeleteAllProgress()
    {
        foreach (var offer in wildOffers) AreaPackService.Delete(offer);
    }

    IEnumerator<Wait> IEShow()
    {
        yield return Wait.Seconds(FirstDelay);
        while (DialogueBox.instance is { IsVisible: true }) yield return Wait.Seconds(RetryDelay);
        woController.Show([.. newPromos, .. IsFirstOpen ? existingPromos : []], Close);
        PlayerPrefs.SetInt(FirstOpenInit.Key, 0);
    }
}
