using static Tolvane.Content.Stages.Prop;
using static Tolvane.Content.Stages.Room;
using static Tolvane.Content.Stages.Set;

namespace Tolvane.Content.Stages;

/// The roofs in a storm, from the stair head to the billboard that Dod Ururez guards. The tracks lie in stretches 8 and 9.
static class ChapterFive
{
    public static RunChapter Chapter => new("CHAPTER_5", Place: "tin-roofs", Song: "rooftops")
    {
        CrateSkin = "rooftops",
        Rooms = Rooms,
        Stages =
        [
            // Snipers across the gap.
            new(5, 1, Easy: new(42, 40, 60), Hard: new(57, 57, 74))
            {
                Face = "sniper",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(5), "siga sniper*2") { Then = ["siga*4 <siga*3"], Props = [Coins(4)] },
                Finale = static () => new(Stretch(6), "siga*2 sniper combo >siga <siga")
                {
                    Then = ["sniper siga*3 <siga*3"],
                    Props = [Healing(4), Coins(9)],
                },
            },
            // A minefield: only the brawler sets a mine off, but it hurts anybody.
            new(5, 2, Easy: new(44, 46, 92), Hard: new(59, 58, 98))
            {
                Face = "shielded",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(3), "shielded siga ranged") { Then = ["siga*4 <siga*3"], Props = Minefield(4, 4) },
                Finale = static () => new(Stretch(7), "tanky siga*3 >siga")
                {
                    Then = ["ranged siga*3 <siga*3"],
                    Props = [.. Minefield(4.5f, 5), Healing(3.2f)],
                },
            },
            // A gang under a generator.
            new(5, 3, Easy: new(46, 48, 110), Hard: new(61, 59, 98))
            {
                Face = "combo",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(4), "siga*2 combo") { Then = ["siga*4 <combo <siga*2"], Props = [Generator(5), Coins(9)] },
                Finale = static () => new(Stretch(2), "combo siga*2 sniper >siga <siga")
                {
                    Then = ["siga*4 <siga*3"],
                    Props = [Generator(5.5f, -0.5f), Healing(4)],
                },
            },
            // A fight on the tracks.
            new(5, 4, Easy: new(48, 49, 215), Hard: new(63, 60, 115))
            {
                Face = "charger",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(8), "charger siga*2") { Then = ["siga*4 <siga*3"], Props = [RailCart(0.45f)] },
                Finale = static () => new(Stretch(9), "charger siga*2 sniper >siga <siga")
                {
                    Then = ["combo siga*3 <siga*3"],
                    Props = [RailCart(-0.45f), Healing(4)],
                },
            },
            new(5, 5, Easy: new(50, 50, 58, 150), Hard: new(65, 62, 64, 112))
            {
                Face = "dod-ururez",
                IsRaining = true,
                Finale = static () => Arena("billboard-roof", "dod-ururez"),
            },
        ],
    };

    static Bands Rooms() => new(
        Easy:
        [
            new(Stretch(1), "siga*4 >siga <siga", "combo siga*3 <siga >siga", From(2, "siga*3 sniper >siga <siga"))
            {
                Then = ["siga*4 <siga*3"],
                Props = [Coins(5)],
            },
            new(Stretch(2), "combo siga*3 >siga <siga", "shielded siga*3 >siga <siga", "siga*3 flyer >siga <siga")
            {
                Then = ["siga*4 <siga*3"],
                Props = [Food(4)],
            },
            new(Stretch(3), "siga*3 ranged >siga <siga", "flyer*2 siga*2 >siga <siga", From(2, "combo sniper siga*2 >siga <siga"))
            {
                Then = ["siga*4 <siga*3"],
                Props = [Coins(4)],
            },
        ],
        Normal:
        [
            new(Stretch(4), "flyer*2 siga*2 >siga <siga", "shielded sniper siga*2 >siga <siga", "tanky siga*3 >siga")
            {
                Then = ["flyer siga*3 <siga*3", "siga*4 <siga*3"],
                Props = [Coins(5)],
            },
            new(Stretch(5), "combo sniper siga*2 <siga >siga", "charger siga*2 >siga <siga*2", From(3, "siga*2 sniper*2 >siga <siga"))
            {
                Then = ["siga*4 <siga*3"],
                Props = [Food(4)],
            },
            new(Stretch(7), "aswang siga*2 grenadier >siga <siga", "looter combo siga*2 >siga <siga", "shielded siga*2 ranged >siga <siga")
            {
                Then = ["siga*4 <siga*3"],
                Props = [Stash(5)],
            },
        ],
        Hard:
        [
            new(Stretch(6), "combo siga*2 sniper >siga <siga", "combo siga*2 grenadier >siga <siga", "aswang siga*2 flyer >siga <siga")
            {
                Then = ["siga*4 <siga*3"],
                Props = [new("mine", 5, -0.5f), new("mine", 9, -0.4f), From(4, Generator(4)), Coins(7)],
            },
            new(Stretch(8), "tanky sniper siga*2 >siga", "combo siga*3 <siga >siga", "charger siga*3 >siga <siga")
            {
                Then = ["siga*4 <siga*3"],
                Props = [RailCart(0.45f)],
            },
            new(Stretch(9), "shielded thrower siga*2 <siga >siga", "charger sniper siga*2 >siga <siga",
                From(3, "tanky siga*2 ranged >siga"))
            {
                Then = ["siga*4 <siga*3"],
                Props = [RailCart(-0.45f), Food(4)],
            },
        ]);

    static Prop RailCart(float lane) => new("railCart", 6, lane);

    /// A zigzag that leaves a way through.
    static Prop[] Minefield(float from, int count) =>
        [.. Enumerable.Range(0, count).Select(i => new Prop("mine", from + 1.5f * i, i % 2 == 0 ? 0.5f : -0.5f))];
}
