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
        Latecomer = "flyer",
        Rooms = Rooms,
        Stages =
        [
            // Runaway legs.
            new(4, 1, Easy: new(32, 30, 140), Hard: new(47, 51, 170))
            {
                Face = "manananggal",
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(2), "manananggal siga") { Then = ["siga siga <siga"], Props = [Coins(4)] },
                Finale = static () => new(Stretch(9), "manananggal combo siga") { Then = ["manananggal <siga"], Props = [Healing(4), Coins(9)] },
            },
            // The graves throw back.
            new(4, 2, Easy: new(34, 36, 95), Hard: new(49, 52, 92))
            {
                Face = "grenadier",
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(6), "siga siga >siga") { Then = ["siga siga <siga"], Props = [Grave(4.5f, 0.5f), Grave(9, -0.5f)] },
                Finale = static () => new(Stretch(5), "shielded grenadier siga")
                {
                    Then = ["grenadier <siga"],
                    Props = [Grave(5.5f, -0.5f), Grave(9, 0.5f), Healing(3.5f)],
                },
            },
            // Didid, and a crowd that climbs out.
            new(4, 3, Easy: new(36, 39, 140), Hard: new(51, 53, 200))
            {
                Face = "siga",
                Sections = Run.SevenSections,
                Lends = Character.CharacterName.DIDID,
                Idea = static () => new(Stretch(3), "siga siga") { AmbushAt = 4.5f, Then = ["siga siga <siga <siga"], Props = [Treats, Coins(6)] },
                Finale = static () => new(Stretch(7), "siga combo siga") { Then = ["siga siga siga <siga <siga"], Props = [Treats, Healing(4)] },
            },
            // The Aswang holds, the Manananggal bombs.
            new(4, 4, Easy: new(38, 40, 115), Hard: new(53, 54, 130))
            {
                Face = "aswang",
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(8), "aswang manananggal") { Then = ["siga siga <siga"], Props = [Food(4)] },
                Finale = static () => new(Stretch(4), "aswang manananggal siga") { Then = ["<aswang"], Props = [new("railingRow", 7), Healing(4)] },
            },
            new(4, 5, Easy: new(40, 40, 95), Hard: new(55, 56, 62))
            {
                Face = "zidud-u",
                Finale = static () => Arena("mud-crater", "zidud-u"),
            },
        ],
    };

    static Bands Rooms() => new(
        Easy:
        [
            new(Stretch(1), "siga siga >siga", "combo siga <siga", "siga siga ranged") { Then = ["siga siga <siga"], Props = [Coins(5)] },
            new(Stretch(2), "combo siga", "siga siga flyer", From(2, "siga siga grenadier")) { Then = ["siga siga <siga"], Props = [Coins(4)] },
            new(Stretch(3), "siga siga <siga", "aswang siga", From(2, "manananggal siga"))
            {
                Then = ["siga siga <siga"],
                Props = [Food(4), Food(7, -0.6f)],
            },
        ],
        Normal:
        [
            new(Stretch(4), "shielded flyer <siga", "tanky siga", From(2, "manananggal combo")) { Then = ["siga siga <siga"], Props = [Coins(5)] },
            new(Stretch(5), "aswang siga ranged", "charger siga >siga", "combo grenadier <siga")
            {
                Then = ["flyer <siga", "siga <combo"],
                Props = [Stash(5)],
            },
            new(Stretch(7), "manananggal siga", "flyer flyer <combo", From(4, "aswang aswang"))
            {
                AmbushAt = 5,
                Then = ["siga siga <siga"],
                Props = [Coins(6)],
            },
        ],
        Hard:
        [
            new(Stretch(6), "tanky combo <siga", "shielded aswang >siga", "charger flyer siga")
            {
                Then = ["siga siga <siga"],
                Props = [From(2, Grave(6.5f, 0.5f)), Railings(9, -0.5f), Coins(4)],
            },
            new(Stretch(8), "manananggal shielded", "aswang thrower <siga", From(3, "combo siga grenadier"))
            {
                Then = ["combo <siga"],
                Props = [new("railingRow", 6), Food(4)],
            },
            new(Stretch(9), "charger <siga", "combo flyer siga", From(4, "manananggal aswang"))
            {
                Then = ["siga siga <siga"],
                Props = [Railings(5, 0.5f), From(2, Grave(8, -0.5f))],
            },
        ]);

    static Prop Grave(float x, float y) => new("grave", x, y);
    static Prop Railings(float x, float y) => new("railings", x, y);
}
