using static Tolvane.Content.Stages.Foe;
using static Tolvane.Content.Stages.Prop;

namespace Tolvane.Content.Stages;

/// The first evening and the morning after it: from the jeepney stop through the market to Divuz's door.
/// A new kind of enemy first comes alone or with one Siga; later ones mix.
static class ChapterOne
{
    public static readonly StageLayout[] Stages =
    [
        new(1, 1, Easy: new(2, 1), Hard: new(12, 10))
        {
            Face = "siga",
            Sections =
            [
                new("night-street", 3.4f)
                {
                    Areas =
                    [
                        new(13)
                        {
                            Waves = [[Waits("siga", 9, 0.3f), Waits("siga", 10.6f, -0.4f), Hard(Left("combo"))]],
                            Props = [new("coinCrate", 5.5f, 0.6f)],
                        },
                        new(13)
                        {
                            Waves = [[Right("siga", hard: "combo"), Right("siga")],
                                [Right("siga", hard: "ranged"), Left("siga", hard: "combo"), Hard(Right("tanky"))]],
                        },
                    ],
                },
                new("night-street", 30)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("siga", hard: "combo"), Right("siga", hard: "ranged"), Right("siga")],
                                [Right("combo"), Left("siga", hard: "combo"), Left("siga"), Hard(Right("aswang"))]],
                            Props = [Easy("healing", 4, 0.5f), new("coinCrate", 8, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 2, Easy: new(4, 3), Hard: new(14, 11))
        {
            Face = "ranged",
            Song = "market",
            Sections =
            [
                new("market-dawn", 3.4f)
                {
                    Areas =
                    [
                        new(13)
                        {
                            Waves = [[Waits("ranged", 10.5f, 0.2f), Waits("siga", 8, -0.3f), Hard(Left("combo"))],
                                [Right("siga", hard: "combo"), Right("siga", hard: "ranged")]],
                            Props = [new("coinCrate", 5, 0.6f)],
                        },
                        new(13)
                        {
                            Waves = [[Right("siga", hard: "combo"), Right("siga"), Right("ranged")],
                                [Right("combo"), Left("ranged"), Hard(Right("combo"))]],
                            Props = [Easy("foodCrate", 6, 0.6f)],
                        },
                    ],
                },
                new("market-dawn", 30)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("siga", hard: "combo"), Right("siga", hard: "ranged"), Left("combo")],
                                [Right("ranged", hard: "tanky"), Left("siga", hard: "aswang")]],
                            Props = [new("healing", 4, 0.5f), new("coinCrate", 9, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 3, Easy: new(6, 6), Hard: new(16, 13))
        {
            Face = "tanky",
            IsRaining = true,
            Minutes = 4,
            Sections =
            [
                new("night-street", 10)
                {
                    Areas =
                    [
                        new(13)
                        {
                            Waves = [[Waits("tanky", 9.5f), Hard(Left("combo"))], [Right("siga"), Right("siga"), Hard(Left("ranged"))]],
                            Props = [new("coinCrate", 5, 0.6f), new("barrow", 6.5f, -0.2f)],
                        },
                        new(13)
                        {
                            Waves = [[Right("siga"), Right("siga"), Right("siga"), Hard(Left("combo"))],
                                [Right("ranged"), Left("combo"), Hard(Right("combo"))]],
                            Props = [new("coinCrate", 7, 0.6f)],
                        },
                    ],
                },
                new("night-street", 36.2f)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("tanky"), Left("siga"), Left("siga")],
                                [Right("combo"), Right("ranged"), Left("siga"), Hard(Left("aswang"))]],
                            Props = [Easy("healing", 4, 0.5f), new("coinCrate", 9, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 4, Easy: new(8, 8), Hard: new(18, 15))
        {
            Face = "aswang",
            Minutes = 4,
            Song = "market",
            Sections =
            [
                new("market-dawn", 10)
                {
                    Areas =
                    [
                        new(13)
                        {
                            Waves = [[Waits("aswang", 9.5f), Hard(Left("ranged"))],
                                [Right("siga", hard: "combo"), Right("siga", hard: "ranged"), Left("combo")]],
                            Props = [new("coinCrate", 5, 0.6f), Easy("foodCrate", 6.5f, 0.6f)],
                        },
                        new(13)
                        {
                            Waves = [[Right("combo"), Right("combo"), Left("ranged")],
                                [Right("siga", hard: "combo"), Right("siga", hard: "ranged"), Left("aswang")]],
                            Props = [new("coinCrate", 8, 0.6f)],
                        },
                    ],
                },
                new("market-dawn", 36.2f)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("tanky"), Right("ranged")], [Right("combo"), Left("siga", hard: "combo"), Left("siga")],
                                [Right("aswang"), Hard(Left("aswang"))]],
                            Props = [Easy("healing", 4, 0.5f), new("stamina", 5, -0.4f), new("coinCrate", 9, 0.6f)],
                        },
                    ],
                },
            ],
        },
        new(1, 5, Easy: new(10, 10), Hard: new(20, 17))
        {
            Face = "divuz",
            Minutes = 4,
            Sections =
            [
                new("night-street", 12)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Right("combo"), Right("combo")], [Right("tanky"), Left("siga"), Left("siga")]],
                            Props = [new("healingCrate", 11, 0.6f), Easy("foodCrate", 6, 0.6f)],
                        },
                    ],
                },
                new("night-street", 36.2f)
                {
                    Areas =
                    [
                        new(14)
                        {
                            Waves = [[Waits("divuz", 9.5f)]], HasBoss = true, Helpers = ["siga", "siga"],
                            Props = [new("healing", 3, 0.5f), Easy("foodCrate", 11, 0.6f)],
                        },
                    ],
                },
            ],
        },
    ];
}
