using static Tolvane.Content.Stages.Prop;
using static Tolvane.Content.Stages.Room;
using static Tolvane.Content.Stages.Set;

namespace Tolvane.Content.Stages;

/// The old ice plant before sunrise, from its dock to the wall of speakers.
static class ChapterSix
{
    public static RunChapter Chapter => new("CHAPTER_6", Place: "amplifier-works", Song: "robot-works")
    {
        CrateSkin = "works",
        Rooms = Rooms,
        Stages =
        [
            // The assembly line turns out one robot after the other.
            new(6, 1, Easy: new(52, 50, 140), Hard: new(67, 64, 175))
            {
                Face = "robot",
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(3), "robot*2") { Then = ["robot siga*3 <siga*3"], Props = [Coins(4), Food(7)] },
                Finale = static () => new(Stretch(4), "robot*2 siga*2 >siga <siga")
                {
                    Then = ["robot siga*3 <robot <siga*2"],
                    Props = [Healing(4), Coins(9)],
                },
            },
            // Bombers as weapons.
            new(6, 2, Easy: new(54, 54, 180), Hard: new(69, 66, 205))
            {
                Face = "bomber",
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(6), "siga bomber shielded")
                {
                    Then = ["bomber siga*3 <bomber <siga*2"],
                    Props = [Coins(4), Food(7)],
                },
                Finale = static () => new(Stretch(5), "robot bomber tanky siga >siga")
                {
                    Then = ["bomber siga*2 <bomber <siga*2"],
                    Props = [Vents(7, -0.5f), Healing(4), Food(9)],
                },
            },
            // The singer.
            new(6, 3, Easy: new(56, 55, 98, 140), Hard: new(71, 68, 135, 270))
            {
                Face = "d300",
                Finale = static () => Arena("sound-booth", "d300") with { Width = 12 },
            },
            // Two generators. Most of those who come with the second stand beyond it, since nobody gets past a shielded crowd.
            new(6, 4, Easy: new(58, 57, 115), Hard: new(73, 70, 170))
            {
                Face = "fridge",
                Latecomers = ["grenadier"],
                Sections = Run.SevenSections,
                Idea = static () => new(Stretch(7), "robot siga")
                {
                    Then = ["siga <siga*4"],
                    Props = [Generator(4.5f), Generator(6.5f, -0.5f) with { ComesWithWave = true }, Healing(9)],
                },
                Finale = static () => new(Stretch(9), "fridge robot siga >siga")
                {
                    HasMiniBoss = true,
                    Then = ["skater <siga*4"],
                    Props = [Generator(5), Generator(6.5f, -0.5f) with { ComesWithWave = true }, Healing(3.5f)],
                },
            },
            new(6, 5, Easy: new(60, 58, 98, 145), Hard: new(75, 72, 100, 240))
            {
                Face = "mega-d300",
                BossSong = "last-song",
                // Shifted so that it holds world x -10.84, where the machine's entrance puts the brawler.
                Finale = static () => new(6.9f)
                {
                    Place = "speaker-hall",
                    PlaceAt = -21,
                    Width = 10.2f,
                    Boss = "mega-d300",
                    BossAt = (5.1f, 0.55f),
                    Props = [Healing(1, -0.6f)],
                },
            },
        ],
    };

    static Bands Rooms() => new(
        Easy:
        [
            new(Stretch(1), "siga*4 >siga <siga", "robot siga*3 >siga <siga", From(2, "siga*3 bomber >siga <siga"))
            {
                Then = ["siga*4 <siga*3"],
                Props = [Coins(5)],
            },
            new(Stretch(2), "combo siga*3 <siga >siga", "robot*2 siga*2 >siga <siga", "siga*3 sniper >siga <siga")
            {
                Then = ["combo*2 siga*2 <siga*2"],
                Props = [Food(4)],
            },
            new(Stretch(3), "robot siga*3 >siga <siga", "combo siga*3 >siga <siga", From(2, "robot bomber siga*2 >siga <siga"))
            {
                Then = ["robot siga*3 <siga*3"],
                Props = [Coins(4)],
            },
        ],
        Normal:
        [
            // Shots from behind a door.
            new(Stretch(4), "robot ranged siga*2 <siga >siga", "shielded robot siga*2 >siga <siga", From(2, "tanky bomber siga*2 >siga"))
            {
                Then = ["shielded ranged siga <siga*4"],
                Props = [Coins(5), Food(8)],
            },
            new(Stretch(7), "robot sniper siga*2 >siga <siga", "charger robot siga*2 >siga <siga",
                From(2, "combo grenadier siga*2 <bomber >siga"))
            {
                Then = ["siga*4 <robot <siga*2"],
                Props = [Stash(5)],
            },
            new(Stretch(8), "combo flyer robot siga >siga <siga", "looter shielded ranged siga >siga <siga", From(4, "fridge siga*3 >siga"))
            {
                Then = ["siga*2 <siga*5", From(2, "bomber siga*3 <bomber <siga*2"), From(4, "skater siga*3 <siga*3")],
                Props = [Food(4)],
            },
        ],
        Hard:
        [
            new(Stretch(5), "robot*2 ranged siga >siga <siga", "tanky sniper siga <siga >siga",
                From(2, "robot shielded bomber siga >siga <siga"))
            {
                Then = ["tanky siga <siga*4"],
                Props = [new("ventRow", 6), Coins(4)],
            },
            // Through the steam, or not at all.
            new(Stretch(6), "robot thrower siga*2 >combo <siga", "charger combo flyer siga >siga <siga",
                From(2, "shielded bomber siga*2 <robot >siga"), From(4, "siga*3 skater <robot >siga"))
            {
                Then = ["siga*5 <combo"],
                Props = [Vents(4.5f, 0.5f), Vents(7, -0.5f), Vents(9.5f, 0.5f)],
            },
            new(Stretch(9), "robot combo sniper siga >siga <siga", "shielded robot grenadier siga >siga <siga",
                From(5, "fridge bomber siga*2 >siga"))
            {
                Then = ["flyer*2 siga*2 <siga*3", From(2, "bomber siga*3 <siga*3")],
                Props = [new("forklift", 6, -0.45f), Food(4)],
            },
        ]);

    static Prop Vents(float x, float y) => new("vents", x, y);
}
