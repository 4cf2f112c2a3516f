using Tolvane.Core;
using Tolvane.Progression;
using Tolvane.Services;

namespace Tolvane.Stages;

/// What a victory pays: gold, items, and a gem for each star that the stored record does not have yet.
public sealed class VictoryReward(StageCompletionData stars, IStageProgress record, int gold, IReadOnlyList<ItemAmountPair> items)
{
    /// For an advert after the victory, and at once for players without adverts.
    public const int GoldMultiplier = 2;

    public StageCompletionData Stars { get; } = stars;

    /// Those of the record. A copy, since it takes over this run's stars in a moment.
    public StageCompletionData EarlierStars { get; } = new StageCompletionData().Union(record);

    /// Before the multiplier.
    public int Gold { get; } = gold;
    public IReadOnlyList<ItemAmountPair> Items { get; } = [.. items.Where(static item => !item.IsEmpty)];
    public int StarGems => Stars.CountNew(EarlierStars);

    public void Pay()
    {
        var paid = GlobalSettings.NoRewardedAds ? Gold * GoldMultiplier : Gold;
        if (paid > 0)
        {
            Inventory.Instance.AddCoins(paid);
            Analytics.EarnGold(paid, "stage_complete");
        }
        foreach (var item in Items) Inventory.Instance.AddItem(item);
        if (StarGems > 0) Inventory.Instance.AddGem(StarGems);
    }
}
