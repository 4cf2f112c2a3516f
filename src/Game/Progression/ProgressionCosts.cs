using Tolvane.Combat;
using Tolvane.Engine;

namespace Tolvane.Progression;

/// What levels and cap-ups cost, for the rules and for every screen that shows a price.
/// Each curve is read at the current level or cap, never at the next one.
public sealed class ProgressionCosts : Asset
{
    /// Gold and the brawler's own caps, by level.
    public StatsGrowthCurve levelUpCostGrowthCurve = new(), capsCostCurve = new();

    /// Max orbs and the brawler's own orbs, by level cap.
    public StatsGrowthCurve capUpCostGrowthCurve = new(), orbCostCurve = new();
    public InventoryItem MaxOrb = null!;
}
