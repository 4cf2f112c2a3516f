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
        Latecomers = ["shielded"],
        Rooms = Rooms,
        Stages =
        [
            // A wall of shields.
            new(2, 1, Easy: new(12, 16, 140), Hard: new(27, 27, 145))
            {
                Face = "shielded",
                Idea = static () => new(1, "shielded*2") { Then = ["shielded siga*2 <siga*2"], Props = [Coins(4)] },
                Finale = static () => new(40, "shielded*2 ranged siga")
                {
                    Then = ["shielded siga*2 <combo <siga"],
                    Props = [Healing(4), Coins(9)],
                },
            },
            // Barrows as bowling balls.
            new(2, 2, Easy: new(14, 19, 155), Hard: new(29, 28, 155))
            {
                Face = "grenadier",
                Idea = static () => new(Stretch(3), "siga*3 grenadier") { Place = Lanes, Props = [Barrow(4, -0.35f), Barrow(5.5f, 0.35f)] },
                Finale = static () => new(Stretch(1), "grenadier siga*3")
                {
                    Place = Lanes,
                    Then = ["shielded siga*2 <siga*2"],
                    Props = [Barrow(4.5f, -0.35f), Barrow(7, 0.3f), new("drain", 10.5f, -0.4f), Healing(3.5f)],
                },
            },
            // Vaviv chases the looter.
            new(2, 3, Easy: new(16, 19, 150), Hard: new(31, 32, 170))
            {
                Face = "looter",
                Lends = Character.CharacterName.VAVIV,
                Idea = static () => new(31, "looter siga*2")
                {
                    Then = ["siga <siga*4"],
                    Props = [Coins(4), Coins(5), Coins(6.5f, -0.6f)],
                },
                Finale = static () => new(Stretch(4), "looter shielded grenadier <siga")
                {
                    Place = Lanes,
                    Then = ["looter siga*2 <combo <siga"],
                    Props = [Healing(4), Coins(6, -0.6f), Coins(9)],
                },
            },
            // The fish row burns.
            new(2, 4, Easy: new(18, 20, 170), Hard: new(33, 35, 200))
            {
                Face = "thrower",
                Idea = static () => new(11, "siga*2 thrower")
                {
                    Then = ["siga*3 <thrower <siga"],
                    Props = [Fire(4.6f, 0.55f), Fire(8.5f, -0.55f)],
                },
                Finale = static () => new(Stretch(5), "shielded thrower siga*2")
                {
                    Place = Lanes,
                    Then = ["thrower siga*2 <siga*2"],
                    Props = [Fire(5.5f, -0.55f), Fire(8, 0.55f), Healing(3.5f)],
                },
            },
            new(2, 5, Easy: new(20, 20, 96, 165), Hard: new(35, 36, 78, 275))
            {
                Face = "viraz",
                Finale = static () => Arena("clock-square", "viraz") with { Props = [Healing(3.5f), new("healing", 1, 0.5f)] },
            },
        ],
    };

    static Bands Rooms() => new(
        Easy:
        [
            new(1, "siga*3 >siga", "siga*2 shielded >siga", From(3, "siga*3 looter")) { Then = ["siga*3 <siga*2"], Props = [Coins(5)] },
            new(Stretch(1), "combo siga*2 >siga", "shielded siga*2 <siga", From(2, "siga*3 grenadier"))
            {
                Place = Lanes,
                Then = ["combo siga <siga*3"],
                Props = [Coins(4)],
            },
            // They wait behind the stalls.
            new(Stretch(2), "siga*3 ranged", "combo siga*2 >siga", From(4, "siga*3 thrower"))
            {
                Place = Lanes,
                AmbushAt = 5.5f,
                Then = ["siga*3 <siga*2"],
                Props = [Food(5)],
            },
        ],
        Normal:
        [
            new(21, "shielded combo siga >siga", "siga*2 ranged <siga", From(3, "looter combo siga*2"))
            {
                Then = ["siga*3 <combo <siga"],
                Props = [Stash(5), Coins(9)],
            },
            new(Stretch(4), "tanky siga <siga", "shielded siga*2 ranged", From(2, "combo grenadier siga <siga"))
            {
                Place = Lanes,
                Then = ["shielded siga <siga*3", From(2, "grenadier siga*2 <siga*2")],
                Props = [Coins(5)],
            },
            new(31, "combo siga*2 ranged", "shielded siga*2 <combo", From(4, "shielded thrower siga >siga"))
            {
                Then = ["ranged siga*2 <siga*2"],
                Props = [Food(4)],
            },
        ],
        Hard:
        [
            new(11, "shielded combo ranged siga", "combo siga*2 <combo", From(4, "combo thrower siga <siga"))
            {
                Then = ["combo <siga*4", From(3, "looter siga*2 <siga*2")],
                Props = [Fire(7, 0.55f), Coins(4)],
            },
            // A row of them for the barrows.
            new(Stretch(3), "tanky siga <siga", "siga*3 ranged", From(2, "shielded grenadier siga >combo"))
            {
                Place = Lanes,
                Then = ["siga*5"],
                Props = [Barrow(4.5f, -0.3f), Barrow(6, 0.35f)],
            },
            new(40, "shielded ranged siga <siga", "tanky combo siga", From(3, "looter grenadier siga >combo"))
            {
                Then = ["tanky siga <siga*2"],
                Props = [Barrow(4.5f, 0.2f), Fire(8.5f, -0.55f), Food(3.5f)],
            },
        ]);

    static Prop Barrow(float x, float y) => new("fishBarrow", x, y);
    static Prop Fire(float x, float y) => new("firePool", x, y);
}
