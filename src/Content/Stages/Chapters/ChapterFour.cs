using Tolvane.Combat;
using static Tolvane.Content.Stages.Prop;
using static Tolvane.Content.Stages.Room;
using static Tolvane.Content.Stages.Set;

namespace Tolvane.Content.Stages;

/// The graveyard at dusk, from its gate up to Zidud U's mound.
static class ChapterFour
{
    public static RunChapter Chapter => new("CHAPTER_4", Place: "all-souls-hill", Song: "graveyard")
    {
        CrateSkin = "graveyard",
        Latecomers = ["flyer"],
        Rooms = Rooms,
        Stages =
        [
            // Runaway legs.
            new(4, 1, Easy: new(32, 30, 150), Hard: new(47, 51, 195))
            {
                Face = "manananggal",
                Latecomers = ["grenadier"],
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(2), "manananggal siga") { Then = ["siga*5 <siga"], Props = [Coins(4)] },
                Finale = static () => new(Stretch(9), "manananggal combo siga*2 >siga")
                {
                    Then = ["manananggal siga*2 <siga*3"],
                    Props = [Healing(4), Coins(9)],
                },
            },
            // The graves throw back.
            new(4, 2, Easy: new(34, 36, 124), Hard: new(49, 52, 150))
            {
                Face = "grenadier",
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(6), "siga*2 >siga")
                {
                    Then = ["siga <siga*4"],
                    Props = [Grave(4.5f, 0.5f), Grave(9, -0.5f), Healing(7)],
                },
                Finale = static () => new(Stretch(5), "shielded siga*3 >siga")
                {
                    Then = ["siga*3 <combo <siga*2"],
                    Props = [Grave(5.5f, -0.5f), Grave(9, 0.5f), Healing(3.5f)],
                },
            },
            // Didid, and a crowd that climbs out.
            new(4, 3, Easy: new(36, 39, 125), Hard: new(51, 53, 185))
            {
                Face = "siga",
                Latecomers = ["grenadier"],
                Sections = Run.SevenSections,
                Lends = Character.CharacterName.DIDID,
                Idea = static () => new(Stretch(3), "siga*2") { AmbushAt = 4.5f, Then = ["siga*3 <siga*3"], Props = [Coins(6)] },
                Finale = static () => new(Stretch(7), "siga*2 combo >combo <siga")
                {
                    Then = ["combo siga*2 <combo <siga*3"],
                    Props = [Treats, Healing(4)],
                },
            },
            // The Aswang holds, the Manananggal bombs.
            new(4, 4, Easy: new(38, 40, 145), Hard: new(53, 54, 145))
            {
                Face = "aswang",
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(8), "aswang manananggal") { Then = ["charger siga <siga*3"], Props = [Food(4)] },
                Finale = static () => new(Stretch(4), "aswang manananggal siga*2 >siga")
                {
                    Then = ["manananggal siga*2 <aswang <siga*2"],
                    Props = [new("railingRow", 7), Healing(4)],
                },
            },
            new(4, 5, Easy: new(40, 40, 150, 140), Hard: new(55, 56, 115, 165))
            {
                Face = "zidud-u",
                Finale = static () => Arena("mud-crater", "zidud-u"),
            },
        ],
    };

    static Bands Rooms() => new(
        Easy:
        [
            new(Stretch(1), "siga*3 >siga <siga", "combo siga*2 <siga >siga", "siga*3 ranged >siga")
            {
                Then = ["siga*3 <siga*3"],
                Props = [Coins(5)],
            },
            new(Stretch(2), "combo siga*3 >siga", "siga*3 flyer >siga", From(2, "siga*3 grenadier >siga"))
            {
                Then = ["ranged siga*3 <siga*2"],
                Props = [Coins(4)],
            },
            // They climb out of the graves that he has passed.
            new(Stretch(3), "siga*3 <siga >siga", "aswang siga*3 >siga", From(2, "manananggal siga*3 >siga"))
            {
                Then = ["combo <siga*5"],
                Props = [Food(4), Food(7, -0.6f)],
            },
        ],
        Normal:
        [
            new(Stretch(4), "shielded flyer siga <siga >siga", "tanky siga*2 >siga", From(2, "manananggal combo siga*2 >siga"))
            {
                Then = ["shielded siga <siga*4"],
                Props = [Coins(5)],
            },
            new(Stretch(5), "aswang siga*2 ranged >siga", "charger siga*2 >siga <siga", "combo grenadier siga <siga >siga")
            {
                Then = ["flyer siga*2 <siga*3", "siga*3 <combo <siga*2"],
                Props = [Stash(5)],
            },
            new(Stretch(7), "manananggal siga*3 >siga", "flyer*2 siga <combo >siga", From(4, "aswang*2 siga*2 >siga"))
            {
                AmbushAt = 5,
                Then = ["siga*3 <siga*3"],
                Props = [Coins(6)],
            },
        ],
        Hard:
        [
            new(Stretch(6), "tanky combo siga <siga", "shielded aswang siga >siga <siga", "charger flyer siga*2 >siga")
            {
                Then = ["siga*5 <combo"],
                Props = [From(2, Grave(6.5f, 0.5f)), Railings(9, -0.5f), Coins(4)],
            },
            new(Stretch(8), "manananggal shielded siga*2 >siga", "aswang thrower siga <siga >siga", From(3, "combo siga*2 grenadier >siga"))
            {
                Then = ["aswang siga*2 <siga*3"],
                Props = [new("railingRow", 6), Food(4)],
            },
            new(Stretch(9), "charger siga*2 <siga >siga", "combo flyer siga*2 >siga", From(4, "manananggal aswang siga*2 >siga"))
            {
                Then = ["flyer*2 siga <siga*3"],
                Props = [Railings(5, 0.5f), From(2, Grave(8, -0.5f))],
            },
        ]);

    static Prop Grave(float x, float y) => new("grave", x, y);
    static Prop Railings(float x, float y) => new("railings", x, y);
}
