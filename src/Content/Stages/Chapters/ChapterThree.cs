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
        Latecomers = ["aswang"],
        Rooms = Rooms,
        Stages =
        [
            // Ambush: the crates are bait.
            new(3, 1, Easy: new(22, 20, 120), Hard: new(37, 42, 180))
            {
                Face = "aswang",
                IsMisty = true,
                Idea = static () => new(Stretch(2), "beast*2")
                {
                    AmbushAt = 4.5f,
                    Then = ["aswang beast <combo <beast*2"],
                    Props = [Coins(5), Coins(6)],
                },
                Finale = static () => new(Stretch(7), "beast*3 ranged >beast")
                {
                    AmbushAt = 5,
                    Then = ["grenadier beast <combo <beast*2"],
                    Props = [Healing(6)],
                },
            },
            // Flyers from the canopy.
            new(3, 2, Easy: new(24, 26, 175), Hard: new(39, 43, 225))
            {
                Face = "flyer",
                Latecomers = ["grenadier"],
                IsMisty = true,
                Idea = static () => new(Stretch(5), "flyer*2") { Then = ["flyer combo <flyer <combo"], Props = [Coins(4)] },
                Finale = static () => new(Stretch(8), "flyer*2 combo beast >combo <beast")
                {
                    Then = ["flyer grenadier beast <flyer <combo"],
                    Props = [Healing(4), Coins(9)],
                },
            },
            // Voza in the nursery: break the cocoons or be outnumbered.
            new(3, 3, Easy: new(26, 29, 86), Hard: new(41, 45, 190))
            {
                Face = "beast",
                IsMisty = true,
                Lends = Character.CharacterName.VOZA,
                Idea = static () => new(Stretch(7), "beast*2 combo grenadier") { HatchAfter = 7, Then = ["beast*3 <beast*3"] },
                Finale = static () => new(Stretch(6), "grenadier combo beast*2 >combo >beast")
                {
                    HatchAfter = 7,
                    Then = ["combo*2 beast <combo <beast*2"],
                    Props = [new("redCocoon", 6, -0.5f), Healing(6)],
                },
            },
            // Chargers run into the thorns.
            new(3, 4, Easy: new(28, 30, 125), Hard: new(43, 48, 120))
            {
                Face = "charger",
                Latecomers = ["grenadier"],
                IsMisty = true,
                Idea = static () => new(Stretch(4), "charger")
                {
                    Then = ["charger beast*2 <beast*2"],
                    Props = [new("thornRow", 5.5f), Coins(9)],
                },
                Finale = static () => new(Stretch(9), "charger beast*3 >beast")
                {
                    Then = ["beast*3 <beast*3"],
                    Props = [new("thornRow", 5), new("thornRow", 8.5f), Healing(3.3f)],
                },
            },
            new(3, 5, Easy: new(30, 30, 112, 140), Hard: new(45, 50, 100, 320))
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
            new(Stretch(1), "beast*3 >beast <beast", "beast*3 combo >beast", From(2, "beast*3 flyer >beast"))
            {
                Then = ["grenadier beast*2 <beast*2"],
                Props = [Coins(5)],
            },
            // The pack hunts from behind.
            new(Stretch(2), "beast*3 <beast >beast", "beast*3 ranged >beast", From(4, "charger beast*3 >beast"))
            {
                Then = ["beast <beast*4"],
                Props = [Food(4)],
            },
            new(Stretch(3), "beast*3 aswang >beast", "combo beast*3 >beast", From(2, "flyer*2 beast*2 >beast"))
            {
                AmbushAt = 5,
                Then = ["combo beast*2 <beast*2"],
                Props = [Coins(6)],
            },
        ],
        Normal:
        [
            new(Stretch(4), "aswang beast*2 >beast <beast", "shielded beast*2 <beast >beast", From(2, "combo flyer beast <beast >beast"))
            {
                Then = ["aswang beast*2 <beast*2"],
                Props = [Stash(5)],
            },
            new(Stretch(5), "combo beast*2 grenadier >beast", "beast*3 <aswang >beast", From(4, "charger flyer beast*2 >beast"))
            {
                Then = ["beast*5", From(2, "flyer beast*2 <flyer <beast")],
                Props = [Coins(4)],
            },
            new(Stretch(6), "tanky beast*2 >beast", "aswang ranged beast >beast <beast", From(2, "shielded flyer beast*2 >beast"))
            {
                Then = ["ranged beast <beast*3"],
                Props = [From(3, new Prop("cocoon", 5, -0.4f)), Food(4)],
            },
        ],
        Hard:
        [
            new(Stretch(7), "aswang combo beast <beast >beast", "shielded beast*2 grenadier >beast",
                From(2, "aswang flyer beast <beast >beast"))
            {
                Then = ["shielded beast*2 <beast*2"],
                Props = [Thorns(5, 0.5f), Thorns(8, -0.5f), From(3, new Prop("redCocoon", 6.5f, 0.1f))],
            },
            new(Stretch(8), "combo beast*2 ranged >beast", "tanky beast*2 >beast", From(4, "charger beast*2 <beast >beast"))
            {
                Then = ["tanky beast <beast*2", From(2, "flyer beast*2 <beast*2")],
                Props = [new("thornRow", 6), Coins(4)],
            },
            new(Stretch(9), "aswang shielded beast >beast <beast", "combo thrower beast <beast >beast",
                From(4, "charger flyer beast*2 >beast"))
            {
                Then = ["combo beast*2 <beast*2"],
                Props = [Thorns(4.5f, -0.5f), Thorns(7, 0.5f), Thorns(9.5f, -0.5f), Food(4)],
            },
        ]);

    static Prop Thorns(float x, float y) => new("thorns", x, y);
}
