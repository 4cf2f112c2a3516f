using static Tolvane.Content.Stages.Foe;

namespace Tolvane.Content.Stages;

/// The first evening and the morning after it: from the jeepney stop through the market to Divuz's door.
/// A new kind of enemy first comes alone or with one Siga; later ones mix.
static class ChapterOne
{
    public static readonly StageLayout[] Stages =
    [
        new(1, 1, Easy: new(1, 1), Hard: new(11, 11))
        {
            Face = "siga",
            Sections =
            [
                new("night-street", 0)
                {
                    Areas =
                    [
                        new(13) { Waves = [[Waits("siga", 9, 0.3f), Waits("siga", 10.6f, -0.4f)]], Props = [new("coinCrate", 5.5f, 0.6f)] },
                        new(13) { Waves = [[Right("siga"), Right("siga")], [Right("siga"), Left("siga")]] },
                    ],
                },
                new("night-street", 27)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("siga"), Right("siga"), Right("siga")], [Right("combo"), Left("siga"), Left("siga")]],
                            Props = [new("healing", 4, 0.5f), new("coinCrate", 8, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 2, Easy: new(2, 2), Hard: new(12, 12))
        {
            Face = "ranged",
            Song = "market",
            Sections =
            [
                new("market-dawn", 0)
                {
                    Areas =
                    [
                        new(13)
                        {
                            Waves = [[Waits("ranged", 10.5f, 0.2f), Waits("siga", 8, -0.3f)], [Right("siga"), Right("siga")]],
                            Props = [new("coinCrate", 5, 0.6f)],
                        },
                        new(13)
                        {
                            Waves = [[Right("siga"), Right("siga"), Right("ranged")], [Right("combo"), Left("ranged")]],
                            Props = [new("foodCrate", 6, 0.6f)],
                        },
                    ],
                },
                new("market-dawn", 27)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("siga"), Right("siga"), Left("combo")], [Right("ranged"), Left("siga")]],
                            Props = [new("healing", 4, 0.5f), new("coinCrate", 9, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 3, Easy: new(3, 3), Hard: new(13, 13))
        {
            Face = "tanky",
            Sections =
            [
                new("night-street", 10)
                {
                    Areas =
                    [
                        new(13)
                        {
                            Waves = [[Waits("tanky", 9.5f)], [Right("siga"), Right("siga")]],
                            Props = [new("coinCrate", 5, 0.6f), new("barrow", 6.5f, -0.2f)],
                        },
                        new(13)
                        {
                            Waves = [[Right("siga"), Right("siga"), Right("siga")], [Right("ranged"), Left("combo")]],
                            Props = [new("coinCrate", 7, 0.6f)],
                        },
                    ],
                },
                new("night-street", 36.9f)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("tanky"), Left("siga"), Left("siga")], [Right("combo"), Right("ranged"), Left("siga")]],
                            Props = [new("healing", 4, 0.5f), new("coinCrate", 9, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 4, Easy: new(4, 4), Hard: new(14, 14))
        {
            Face = "aswang",
            Song = "market",
            Gems = 15,
            Sections =
            [
                new("market-dawn", 10)
                {
                    Areas =
                    [
                        new(13)
                        {
                            Waves = [[Waits("aswang", 9.5f)], [Right("siga"), Right("siga"), Left("combo")]],
                            Props = [new("coinCrate", 5, 0.6f), new("foodCrate", 6.5f, 0.6f)],
                        },
                        new(13)
                        {
                            Waves = [[Right("combo"), Right("combo"), Left("ranged")], [Right("siga"), Right("siga"), Left("aswang")]],
                            Props = [new("healing", 4, 0.5f), new("coinCrate", 8, 0.6f)],
                        },
                    ],
                },
                new("market-dawn", 36.9f)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("tanky"), Right("ranged")], [Right("combo"), Left("siga"), Left("siga")], [Right("aswang")]],
                            Props = [new("healing", 4, 0.5f), new("stamina", 5, -0.4f), new("coinCrate", 9, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 5, Easy: new(6, 6), Hard: new(16, 16))
        {
            Face = "divuz",
            Gems = 30,
            Sections =
            [
                new("night-street", 12)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("combo"), Right("combo")], [Right("tanky"), Left("siga"), Left("siga")]],
                            Props = [new("healingCrate", 11, 0.6f), new("foodCrate", 6, 0.6f)],
                        },
                    ],
                },
                new("night-street", 36.9f)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Waits("divuz", 9.5f)]], HasBoss = true, Helpers = ["siga", "siga"],
                            Props = [new("healing", 3, 0.5f)],
                        },
                    ],
                },
            ],
        },
    ];
}
