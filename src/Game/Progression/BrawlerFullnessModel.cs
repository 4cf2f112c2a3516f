using System.Globalization;
using Tolvane.Core;
using Tolvane.Core.Wiring;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Progression;

/// Whether a brawler has had its fill of today's buffet. Both values raise their callbacks at every set.
public sealed class BrawlerFullnessModel : IUniqueAddress
{
    public Action<bool>? OnIsFullChange { get; set; }
    public Action<int>? OnWatchedAdsChange { get; set; }
    public int id { get; init; }

    public bool IsFull { get; set => Observed.Set(ref field, value, OnIsFullChange); }
    public int WatchedAds { get; set => Observed.Set(ref field, value, OnWatchedAdsChange); }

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
