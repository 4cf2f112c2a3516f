using Tolvane.Combat;

namespace Tolvane.Progression;

/// A brawler's element and stat growth.
public sealed class CharacterGlobalData
{
    public Character.CharacterName characterName;
    public WeaknessTriangle.Element element;
    public StatsGrowthCurve hpStatGrowth = new(), attackStatGrowth = new();
}
