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
            new(5, 1, Easy: new(42, 40, 120), Hard: new(57, 57, 115))
            {
                Face = "sniper",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(5), "siga*2 sniper") { Then = ["siga <siga*4"], Props = [Coins(4), Healing(7)] },
                Finale = static () => new(Stretch(6), "siga*2 sniper >combo >siga <siga")
                {
                    Then = ["sniper siga*2 <siga*3"],
                    Props = [Healing(4), Food(9)],
                },
            },
            // A minefield: only the brawler sets a mine off, but it hurts anybody.
            new(5, 2, Easy: new(44, 46, 150), Hard: new(59, 58, 143))
            {
                Face = "shielded",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(3), "shielded siga ranged")
                {
                    Then = ["siga*5 <siga"],
                    Props = [.. Minefield(4, 4), Healing(3)],
                },
                Finale = static () => new(Stretch(7), "tanky siga*3 >siga")
                {
                    Then = ["ranged siga*4 <siga*2"],
                    Props = [.. Minefield(4.5f, 5), Healing(3.2f), Food(11.3f)],
                },
            },
            // A gang under a generator.
            new(5, 3, Easy: new(46, 48, 125), Hard: new(61, 59, 125))
            {
                Face = "combo",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(4), "siga*2 combo")
                {
                    Then = ["combo siga*2 <siga*4"],
                    Props = [Generator(5), Healing(7), Coins(9)],
                },
                Finale = static () => new(Stretch(2), "combo siga*2 sniper >siga <siga")
                {
                    Then = ["combo siga*2 <combo <siga*2"],
                    Props = [Generator(5.5f, -0.5f), Healing(4)],
                },
            },
            // A fight on the tracks.
            new(5, 4, Easy: new(48, 49, 170), Hard: new(63, 60, 155))
            {
                Face = "charger",
                Sections = Run.SevenSections,
                IsRaining = true,
                Idea = static () => new(Stretch(8), "charger siga*2") { Then = ["siga <siga*5"], Props = [RailCart(0.45f), Food(4)] },
                Finale = static () => new(Stretch(9), "charger siga*2 >siga*2 <siga")
                {
                    Then = ["siga*3 <combo <siga*2"],
                    Props = [RailCart(-0.45f), Healing(4)],
                },
            },
            new(5, 5, Easy: new(50, 50, 106, 160), Hard: new(65, 62, 103, 250))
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
                Then = ["siga*4 <siga*2"],
                Props = [Coins(5)],
            },
            // Wings over a small crowd.
            new(Stretch(2), "combo siga*3 >siga*2", "shielded siga*2 >siga*3", "siga*4 <siga*2")
            {
                Then = ["flyer*2 siga*2 <siga*2"],
                Props = [Food(4)],
            },
            // They were lying behind the water tanks.
            new(Stretch(3), "siga*3 ranged >siga", "flyer*2 siga*2 >siga", From(2, "combo sniper siga*2 >siga"))
            {
                AmbushAt = 6,
                Then = ["siga*4 <siga*3"],
                Props = [Coins(4), Food(9)],
            },
        ],
        Normal:
        [
            // She holds him, and the crowd comes from behind.
            new(Stretch(4), "flyer*2 siga*2 >siga <siga", "shielded sniper siga*2 >siga <siga", "ranged siga*3 >siga*2")
            {
                Then = ["aswang <siga*5"],
                Props = [Coins(5), Food(8)],
            },
            // Strings of blows from both sides.
            new(Stretch(5), "siga*5 >siga", "charger siga*2 >siga <siga*2", From(3, "siga*2 sniper*2 >siga <siga"))
            {
                Then = ["combo siga*2 <combo <siga"],
                Props = [Food(4)],
            },
            // The stash draws a junk dealer.
            new(Stretch(7), "aswang siga*2 grenadier >siga <siga", "combo*2 siga*2 >siga <siga", "shielded siga*2 ranged >siga <siga")
            {
                Then = ["looter siga*3 <siga*3"],
                Props = [Stash(5)],
            },
        ],
        Hard:
        [
            // Doors that push towards the mines.
            new(Stretch(6), "combo siga*2 sniper >siga <siga", "combo siga*2 grenadier >siga <siga", "aswang siga*2 flyer >siga <siga")
            {
                Then = ["shielded*2 siga <siga*3"],
                Props = [new("mine", 5, -0.5f), new("mine", 9, -0.4f), From(4, Generator(4)), Food(7)],
            },
            // All of them from one side, across the tracks.
            new(Stretch(8), "tanky siga*2 >siga*2", "combo siga*3 <siga >siga", "charger siga*3 >siga <siga")
            {
                Then = ["combo siga*4", "<combo <siga*4"],
                Props = [RailCart(0.45f)],
            },
            // Bottles from behind a door.
            new(Stretch(9), "siga*3 <siga*3", "charger sniper siga*2 >siga", From(3, "tanky siga*2 ranged >siga"))
            {
                Then = ["shielded thrower siga*2 <siga*3"],
                Props = [RailCart(-0.45f), Food(4)],
            },
        ]);

    static Prop RailCart(float lane) => new("railCart", 6, lane);

    /// A zigzag that leaves a way through.
    static Prop[] Minefield(float from, int count) =>
        [.. Enumerable.Range(0, count).Select(i => new Prop("mine", from + 1.5f * i, i % 2 == 0 ? 0.5f : -0.5f))];
}
