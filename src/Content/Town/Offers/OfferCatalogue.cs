using Tolvane.Content.Economy;
using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Town.Offers;
using Tolvane.Town.Overworld;
using Tolvane.Town.Shops;

namespace Tolvane.Content.Town.Offers;

/// <summary>
/// The timed starter pack and the wild offers, which are packs for one brawler each. Product ids are saved and must never change. Each running game
/// has one instance.
/// </summary>
public sealed class OfferCatalogue
{
    readonly Lazy<PremiumShopButton> banner = new(OfferPanels.Banner);

    public OfferCatalogue()
    {
        var deal = ShopPrices.TimedStarter;
        Starter = ForCash(new StarterPackConfig(), "timed_starter", "Head Start", "gift", deal);
        Starter.OriginalItem = ForCash(new PremiumItem(), "timed_starter_regular", "Head Start", "gift",
            deal with { Price = ShopPrices.TimedStarterFormerPrice });
        Starter.UnlockCondition = RequiredStage.Parse(ShopPrices.TimedStarterStage).ToCondition();
        Starter.PromoDurationInHours = ShopPrices.TimedStarterHours;
        // Create the roster first, because it links each brawler's caps to him. Caps are the items that unlock a brawler.
        App.Current.State<Fight.Brawlers.Roster>();
        Wild = [.. ShopPrices.WildOffers.Select(offer => WildOffer(offer.Stage, offer.Deal))];
    }

    public static OfferCatalogue Current => App.Current.State<OfferCatalogue>();

    public StarterPackConfig Starter { get; }
    public WildOfferConfig[] Wild { get; }

    public IEnumerable<AreaPackConfig> AreaPacks =>
        Wild.SelectMany(static offer => (AreaPackConfig[])[offer.areaPackPromo, offer.areaPackRegular]);

    WildOfferConfig WildOffer(string stage, Deal deal)
    {
        var caps = (TokenItem)deal.Goods[0].inventoryItem;
        var brawler = caps.characterData;
        var id = $"wild_{brawler.Name.ToLowerInvariant()}";
        return new()
        {
            Name = id,
            premiumShopButton = banner,
            unlockCondition = RequiredStage.Parse(stage).ToCondition(),
            areaPackPromo = Pack($"{id}_promo", deal),
            areaPackRegular = Pack(id, deal with { Price = ShopPrices.WildOfferLaterPrice }),
            characterSpriteUI = brawler.figure,
            characterName = brawler.Name,
        };

        AreaPackConfig Pack(string productId, Deal priced) => ForCash(new AreaPackConfig
        {
            promoHourDuration = AreaPackService.PromoHours,
            largePortrait = new("posters/burst", "light:#ffb24a; dark:#a82c76"),
            noAdItem = Items.Current.AdFreeTime,
            adFreeHourDuration = ShopPrices.WildOfferAdFreeHours,
        }, productId, $"{brawler.Name} Pack", caps.icon, priced);
    }

    static T ForCash<T>(T product, string id, string term, string icon, Deal deal) where T : PremiumItem
    {
        Shops.ShopCatalogue.Describe(product, term, icon, button: null, id);
        product.maxPurchase = 0;
        return Shops.ShopCatalogue.ForCash(product, deal.Price, deal.Goods);
    }
}
