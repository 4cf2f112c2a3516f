using Tolvane.Combat;
using static Tolvane.Content.Stages.Prop;
using static Tolvane.Content.Stages.Room;
using static Tolvane.Content.Stages.Set;

namespace Tolvane.Content.Stages;

/// The market at dawn, from its gate to the clock square where Viraz holds her class.
static class ChapterTwo
{
    const string Lanes = "market-lanes";

    public static RunChapter Chapter => new("CHAPTER_2", Place: "market-dawn", Song: "market")
    {
        CrateSkin = "market",
        Latecomer = "shielded",
        Rooms = Rooms,
        Stages =
        [
            // A wall of shields.
            new(2, 1, Easy: new(12, 16, 120), Hard: new(27, 27, 115))
            {
                Face = "shielded",
                Idea = static () => new(1, "shielded shielded") { Then = ["shielded"], Props = [Coins(4)] },
                Finale = static () => new(40, "shielded shielded ranged") { Then = ["shielded <combo"], Props = [Healing(4), Coins(9)] },
            },
            // Barrows as bowling balls.
            new(2, 2, Easy: new(14, 19, 115), Hard: new(29, 28, 90))
            {
                Face = "grenadier",
                Idea = static () => new(Stretch(3), "siga siga siga grenadier") { Place = Lanes, Props = [Barrow(4, -0.35f), Barrow(5.5f, 0.35f)] },
                Finale = static () => new(Stretch(1), "grenadier siga siga siga")
                {
                    Place = Lanes,
                    Then = ["grenadier <siga"],
                    Props = [Barrow(4.5f, -0.35f), Barrow(7, 0.3f), new("drain", 10.5f, -0.4f), Healing(3.5f)],
                },
            },
            // Vaviv chases the looter.
            new(2, 3, Easy: new(16, 19), Hard: new(31, 32, 105))
            {
                Face = "looter",
                Lends = Character.CharacterName.VAVIV,
                Idea = static () => new(31, "looter siga siga") { Then = ["siga siga <siga"], Props = [Coins(4), Coins(5), Coins(6.5f, -0.6f)] },
                Finale = static () => new(Stretch(4), "looter shielded grenadier <siga")
                {
                    Place = Lanes,
                    Then = ["looter <combo"],
                    Props = [Healing(4), Coins(6, -0.6f), Coins(9)],
                },
            },
            // The fish row burns.
            new(2, 4, Easy: new(18, 20), Hard: new(33, 35, 155))
            {
                Face = "thrower",
                Idea = static () => new(11, "siga thrower siga") { Then = ["siga <thrower"], Props = [Fire(4.6f, 0.55f), Fire(8.5f, -0.55f)] },
                Finale = static () => new(Stretch(5), "shielded thrower siga")
                {
                    Place = Lanes,
                    Then = ["thrower <siga <siga"],
                    Props = [Fire(5.5f, -0.55f), Fire(8, 0.55f), Healing(3.5f)],
                },
            },
            new(2, 5, Easy: new(20, 20, 72), Hard: new(35, 36, 70))
            {
                Face = "viraz",
                Finale = static () => Arena("clock-square", "viraz"),
            },
        ],
    };

    static Bands Rooms() => new(
        Easy:
        [
            new(1, "siga siga >siga", "siga shielded", From(3, "siga siga looter")) { Then = ["siga siga <siga"], Props = [Coins(5)] },
            new(Stretch(1), "combo siga >siga", "shielded siga <siga", From(2, "siga siga grenadier"))
            {
                Place = Lanes,
                Then = ["siga siga <siga"],
                Props = [Coins(4)],
            },
            new(Stretch(2), "siga siga ranged", "combo siga", From(4, "siga siga thrower"))
            {
                Place = Lanes,
                Then = ["siga siga <siga"],
                Props = [Food(5)],
            },
        ],
        Normal:
        [
            new(21, "shielded combo >siga", "siga siga ranged <siga", From(3, "looter combo siga"))
            {
                Then = ["siga <combo"],
                Props = [Stash(5), Coins(9)],
            },
            new(Stretch(4), "tanky siga <siga", "shielded siga ranged", From(2, "combo grenadier <siga"))
            {
                Place = Lanes,
                Then = ["siga siga <siga", From(2, "grenadier <siga")],
                Props = [Coins(5)],
            },
            new(31, "combo siga ranged", "shielded siga <combo", From(4, "shielded thrower >siga")) { Then = ["siga siga <siga"], Props = [Food(4)] },
        ],
        Hard:
        [
            new(11, "shielded combo ranged", "combo siga <combo", From(4, "combo thrower <siga"))
            {
                Then = ["siga siga <siga", From(3, "looter <siga")],
                Props = [Fire(7, 0.55f), Coins(4)],
            },
            new(Stretch(3), "tanky siga <siga", "siga siga siga ranged", From(2, "shielded grenadier >combo"))
            {
                Place = Lanes,
                Then = ["combo <siga"],
                Props = [Barrow(4.5f, -0.3f), Barrow(6, 0.35f)],
            },
            new(40, "shielded ranged <siga", "tanky combo", From(3, "looter grenadier >combo"))
            {
                Then = ["siga siga <siga"],
                Props = [Barrow(4.5f, 0.2f), Fire(8.5f, -0.55f), Food(3.5f)],
            },
        ]);

    static Prop Barrow(float x, float y) => new("fishBarrow", x, y);
    static Prop Fire(float x, float y) => new("firePool", x, y);
}
