using Tolvane.Progression;
using static Tolvane.Combat.Character;
using static Tolvane.Combat.WeaknessTriangle;
using static Tolvane.Progression.InventoryItem;

namespace Tolvane.Content.Holdings;

/// One brawler's place in the economy. `Name` is its record name, `Stage` where it is met.
sealed record BrawlerPrice(CharacterName Id, string Name, Element Element, Rarity Rarity, int Caps, int Gold, string? Stage = null)
{
    public bool IsEvent { get; init; }
}

/// What it costs to unlock brawlers and to raise them.
static class BrawlerPrices
{
    public const int LevelCap = 80;

    /// In roster order, which is saved: new ones go to the end. The six after Teyan are the bosses of the chapters.
    public static readonly BrawlerPrice[] All =
    [
        new(CharacterName.TEYAN, "Teyan", Element.PAPER, Rarity.NORMAL, Caps: 0, Gold: 0),
        new(CharacterName.DIVUZ, "Divuz", Element.ROCK, Rarity.NORMAL, Caps: 20, Gold: 0, "1-5"),
        new(CharacterName.VIRAZ, "Viraz", Element.SCISSORS, Rarity.NORMAL, Caps: 20, Gold: 500, "2-5"),
        new(CharacterName.VIREVUV, "Virevuv", Element.PAPER, Rarity.NORMAL, Caps: 30, Gold: 2_000, "3-5"),
        new(CharacterName.ROVEZ_A, "Zidud U", Element.ROCK, Rarity.NORMAL, Caps: 30, Gold: 4_000, "4-5"),
        new(CharacterName.DAZ_URIVAD, "Dod Ururez", Element.SCISSORS, Rarity.NORMAL, Caps: 40, Gold: 6_000, "5-5"),
        new(CharacterName.D3000, "D3000", Element.PAPER, Rarity.NORMAL, Caps: 40, Gold: 8_000, "6-5"),
        new(CharacterName.VAVIV, "Vaviv", Element.ROCK, Rarity.RARE, Caps: 90, Gold: 5_000, "2-3"),
        new(CharacterName.VOZA, "Voza", Element.SCISSORS, Rarity.SUPER_RARE, Caps: 270, Gold: 15_000, "3-3"),
        new(CharacterName.DIDID, "Didid", Element.PAPER, Rarity.SUPER_RARE, Caps: 250, Gold: 20_000, "4-3"),
        new(CharacterName.ZUZAR, "Zuzar", Element.SCISSORS, Rarity.RARE, Caps: 120, Gold: 10_000, "e1-1") { IsEvent = true },
        new(CharacterName.XX, "XX", Element.ROCK, Rarity.RARE, Caps: 170, Gold: 10_000, "e2-1") { IsEvent = true },
    ];

    public static BrawlerPrice BossOf(int chapter) => All[chapter];

    public static ProgressionCosts Costs(Items items) => new()
    {
        levelUpCostGrowthCurve = Curves.Through((1, 40), (10, 300), (20, 900), (40, 2_600), (60, 6_000), (79, 15_000)),
        capsCostCurve = Curves.Through((1, 1), (10, 1), (30, 3), (45, 5), (55, 12), (58, 40), (79, 55)),
        orbCostCurve = Curves.Through((10, 5), (20, 20), (30, 22), (40, 25), (50, 30), (60, 50), (70, 90)),
        capUpCostGrowthCurve = Curves.Through((10, 1), (20, 2), (30, 3), (40, 4), (50, 5), (60, 8), (70, 12)),
        MaxOrb = items.MaxOrb,
    };
}
