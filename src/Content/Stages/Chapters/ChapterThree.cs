using Tolvane.Combat;
using static Tolvane.Content.Stages.Prop;
using static Tolvane.Content.Stages.Room;
using static Tolvane.Content.Stages.Set;

namespace Tolvane.Content.Stages;

/// The wood that is dark at noon, from the trail gate to Virevuv's hollow.
static class ChapterThree
{
    public static RunChapter Chapter => new("CHAPTER_3", Place: "balete-wood", Song: "forest")
    {
        CrateSkin = "forest",
        Latecomer = "aswang",
        Rooms = Rooms,
        Stages =
        [
            // Ambush: the crates are bait.
            new(3, 1, Easy: new(22, 20, 150), Hard: new(37, 42, 180))
            {
                Face = "aswang",
                IsMisty = true,
                Idea = static () => new(Stretch(2), "beast beast") { AmbushAt = 4.5f, Then = ["aswang <beast"], Props = [Coins(5), Coins(6)] },
                Finale = static () => new(Stretch(7), "beast ranged") { AmbushAt = 5, Then = ["aswang beast <beast"], Props = [Healing(6)] },
            },
            // Flyers from the canopy.
            new(3, 2, Easy: new(24, 26, 150), Hard: new(39, 43, 200))
            {
                Face = "flyer",
                IsMisty = true,
                Idea = static () => new(Stretch(5), "flyer flyer") { Then = ["flyer <flyer"], Props = [Coins(4)] },
                Finale = static () => new(Stretch(8), "flyer aswang flyer") { Then = ["flyer <flyer <beast"], Props = [Healing(4), Coins(9)] },
            },
            // Voza in the nursery: break the cocoons or be outnumbered.
            new(3, 3, Easy: new(26, 29, 150), Hard: new(41, 45, 155))
            {
                Face = "beast",
                IsMisty = true,
                Lends = Character.CharacterName.VOZA,
                Idea = static () => new(Stretch(7), "beast beast") { HatchAfter = 9, Then = ["beast beast <beast <beast"] },
                Finale = static () => new(Stretch(6), "aswang beast flyer")
                {
                    HatchAfter = 10,
                    Then = ["beast beast <beast <beast"],
                    Props = [new("redCocoon", 6, -0.5f), Healing(6)],
                },
            },
            // Chargers run into the thorns.
            new(3, 4, Easy: new(28, 30, 85), Hard: new(43, 48, 82))
            {
                Face = "charger",
                IsMisty = true,
                Idea = static () => new(Stretch(4), "charger") { Then = ["charger <beast"], Props = [new("thornRow", 5.5f), Coins(9)] },
                Finale = static () => new(Stretch(9), "charger beast")
                {
                    Then = ["charger <beast"],
                    Props = [new("thornRow", 5), new("thornRow", 8.5f), Healing(3.3f)],
                },
            },
            new(3, 5, Easy: new(30, 30, 90), Hard: new(45, 50, 70))
            {
                Face = "virevuv",
                IsMisty = true,
                Finale = static () => Arena("root-hollow", "virevuv"),
            },
        ],
    };

    static Bands Rooms() => new(
        Easy:
        [
            new(Stretch(1), "beast beast >beast", "beast combo", From(2, "beast beast flyer")) { Then = ["beast beast <beast"], Props = [Coins(5)] },
            new(Stretch(2), "beast beast <beast", "beast beast ranged", From(4, "charger beast"))
            {
                Then = ["beast beast <beast"],
                Props = [Food(4)],
            },
            new(Stretch(3), "beast aswang", "combo beast", From(2, "flyer flyer"))
            {
                AmbushAt = 5,
                Then = ["beast beast <beast"],
                Props = [Coins(6)],
            },
        ],
        Normal:
        [
            new(Stretch(4), "aswang beast >beast", "shielded beast <beast", From(2, "combo flyer <beast"))
            {
                Then = ["beast beast <beast"],
                Props = [Stash(5)],
            },
            new(Stretch(5), "combo beast grenadier", "beast beast <aswang", From(4, "charger flyer"))
            {
                Then = ["beast beast <beast", From(2, "flyer <flyer")],
                Props = [Coins(4)],
            },
            new(Stretch(6), "tanky beast", "aswang ranged >beast", From(2, "shielded flyer beast"))
            {
                Then = ["beast beast <beast"],
                Props = [From(3, new Prop("cocoon", 5, -0.4f)), Food(4)],
            },
        ],
        Hard:
        [
            new(Stretch(7), "aswang combo <beast", "shielded beast grenadier", From(2, "aswang flyer <beast"))
            {
                Then = ["beast beast <beast"],
                Props = [Thorns(5, 0.5f), Thorns(8, -0.5f), From(3, new Prop("redCocoon", 6.5f, 0.1f))],
            },
            new(Stretch(8), "combo beast ranged", "tanky beast >beast", From(4, "charger <beast"))
            {
                Then = ["aswang", From(2, "flyer <beast")],
                Props = [new("thornRow", 6), Coins(4)],
            },
            new(Stretch(9), "aswang shielded >beast", "combo thrower <beast", From(4, "charger flyer"))
            {
                Then = ["combo <beast"],
                Props = [Thorns(4.5f, -0.5f), Thorns(7, 0.5f), Thorns(9.5f, -0.5f), Food(4)],
            },
        ]);

    static Prop Thorns(float x, float y) => new("thorns", x, y);
}
