using Tolvane.Progression;

namespace Tolvane.Content.Economy;

/// <summary>
/// The prices of a brawler's levels and of a higher level limit. They are the same for all brawlers.
/// The price of unlocking a brawler is in the `Roster`.
/// </summary>
static class BrawlerPrices
{
    public const int LevelCap = 80;

    public static ProgressionCosts Costs(Items items) => new()
    {
        levelUpCostGrowthCurve = Curves.Through((1, 40), (10, 300), (20, 900), (40, 2_600), (60, 6_000), (79, 15_000)),
        capsCostCurve = Curves.Through((1, 1), (10, 1), (30, 3), (45, 5), (55, 12), (58, 40), (79, 55)),
        orbCostCurve = Curves.Through((10, 10), (20, 20), (30, 22), (40, 25), (50, 30), (60, 50), (70, 90)),
        capUpCostGrowthCurve = Curves.Through((10, 1), (20, 2), (30, 3), (40, 4), (50, 5), (60, 8), (70, 12)),
        MaxOrb = items.MaxOrb,
    };
}
