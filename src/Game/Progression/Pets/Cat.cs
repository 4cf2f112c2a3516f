using Tolvane.Combat;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Progression.Stats;

namespace Tolvane.Progression.Pets;

/// One bonus of a pet by its level.
public readonly record struct CatStatsGrowth(ComputationStat stat, StatsGrowthCurve curve);

/// A pet's caps, and how many of them each level costs.
public readonly record struct FishUpgrade(Fish fishType, StatsGrowthCurve fishAmountRequiredCurve);

/// A pet. Its level is the same for every brawler.
public sealed class Cat : Asset
{
    public int id;

    /// A term.
    public string petName = "";

    /// The term that describes its ability.
    public string infoTerm = "";

    /// In gold.
    public StatsGrowthCurve levelUpCostCurve = new();
    public List<CatStatsGrowth> stats = [];
    public FishUpgrade fishUpgrade;
    public bool initiallyUnlocked;

    public int level { get; set; }
    public bool unlocked { get; set; }

    public string GetLocalName() => LocalizationTermConstants.GetLocalized(petName);
    public string GetDefaultInfo() => LocalizationTermConstants.GetLocalized(infoTerm);
}
