using System.Globalization;
using Tolvane.Core.Wiring;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Progression;

/// Whether a brawler has had its fill of today's buffet. Both values raise their callbacks at every set.
public sealed class BrawlerFullnessModel : IUniqueAddress
{
    public Reactive<bool> OnIsFullChange { get; } = new();
    public Reactive<int> OnWatchedAdsChange { get; } = new();
    public int id { get; init; }

    public bool IsFull { get => OnIsFullChange.Value; set => OnIsFullChange.Value = value; }
    public int WatchedAds { get => OnWatchedAdsChange.Value; set => OnWatchedAdsChange.Value = value; }

    public string GetId() => id.ToString(CultureInfo.InvariantCulture);
}

public static class BrawlerFullnessModelFactory
{
    /// The brawler's shared model, made from today's buffet record on first use.
    public static BrawlerFullnessModel CreateAndCentralize(CharacterSelectData brawler)
    {
        var id = brawler.data.id;
        if (GenericModelContainer.Default.Find<BrawlerFullnessModel>($"{id}") is { } known) return known;
        var menu = DataManager.LoadRavevBuffetTodaysMenuData();
        var record = menu.dateSpan >= App.Current.Clock.Now.Date.Ticks ? menu.brawlers_fullness.Find(other => other.brawler_id == id) : null;
        var model = new BrawlerFullnessModel { id = id, IsFull = record?.is_full ?? false, WatchedAds = record?.watched_ads ?? 0 };
        GenericModelContainer.Default.AddModel(model, model.GetId());
        return model;
    }
}
