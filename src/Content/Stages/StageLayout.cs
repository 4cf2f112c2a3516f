namespace Tolvane.Content.Stages;

/// A hand-built stage, such as an event's: who waits or comes where, wave after wave. StageBuilder makes the scene of it.
sealed record StageLayout(int Chapter, int Number, Strength Easy, Strength Hard) : StagePlan(Chapter, Number, Easy, Hard)
{
    public string Song { get; init; } = "street-fight";
    public required SectionLayout[] Sections { get; init; }

    /// Played against the destruction countdown.
    public bool IsTimed { get; init; }
}

/// A part between two exits: a piece of a place, from so many units from the place's left end on.
sealed record SectionLayout(string Backdrop, float From)
{
    public required AreaLayout[] Areas { get; init; }

    /// The world x of the backdrop's left end. `From` is a world x too.
    public float BackdropAt { get; init; }

    /// Another section that the player may take in place of this one, through a side street.
    public SectionLayout? Detour { get; init; }

    public float Width => Areas.Sum(static area => area.Width);
    public float To => From + Width;
}

/// What has to be beaten before the next stretch opens. 12 to 14 units are one good fight.
sealed record AreaLayout(float Width)
{
    /// In the order in which they come.
    public Foe[][] Waves { get; init; } = [];
    public Prop[] Props { get; init; } = [];

    /// In place of `Waves`: waves that count as one objective, so spawned enemies never hold the next wave back.
    public Foe[][] Gauntlet { get; init; } = [];
    public Ambush? Ambush { get; init; }

    /// In place of `Waves`: an endless arena with an end.
    public Crowd? Crowd { get; init; }

    /// The first one of its first wave is presented as a boss.
    public bool HasBoss { get; init; }
}

/// Enemies that hop in around the brawler when he passes `X`, counted from the area's left end.
sealed record Ambush(float X, params string[] Kinds);

/// Enemies that keep walking in from both sides, three at a time, until `Count` have come. No shooters: they would stay outside.
/// They begin at the stage's level and grow with every fourth knock-out, but never beyond level 30.
sealed record Crowd(int Count, params string[] Kinds);

enum Entry { Waits, FromRight, FromLeft }

/// One enemy. Places are counted from the area's left end and the floor's middle; those who come in line up outside by themselves.
sealed record Foe(string Kind, Entry Entry, float X = 0, float Y = 0)
{
    /// Spawns only on HARD.
    public bool IsOnlyHard { get; init; }

    public static Foe Hard(Foe foe) => foe with { IsOnlyHard = true };

    /// Replaces the kind on HARD.
    public string? HardKind { get; init; }

    public static Foe Waits(string kind, float x, float y = 0) => new(kind, Entry.Waits, x, y);
    public static Foe Right(string kind, string? hard = null) => new(kind, Entry.FromRight) { HardKind = hard };
    public static Foe Left(string kind, string? hard = null) => new(kind, Entry.FromLeft) { HardKind = hard };
}

/// Something that stands or lies in the area, by the name of its template.
sealed record Prop(string Name, float X, float Y = 0)
{
    /// The far edge of the floor, out of the fight's way.
    const float Curb = 0.6f;

    /// In a run: the first stage of the chapter that has it.
    public int FirstStage { get; init; } = 1;

    /// In a run: appears with the room's second wave.
    public bool ComesWithWave { get; init; }

    /// In a run: missing on HARD.
    public bool IsOnlyEasy { get; init; }

    /// A dish falls where the third enemy does, then the seventh, the twelfth and so on.
    public static Prop Treats => new("treats", 0);

    public static Prop From(int stage, Prop prop) => prop with { FirstStage = stage };
    public static Prop Coins(float x, float y = Curb) => new("coinCrate", x, y);
    public static Prop Food(float x, float y = Curb) => new("foodCrate", x, y);
    public static Prop Healing(float x, float y = Curb) => new("healingCrate", x, y);
    public static Prop Stash(float x) => new("stash", x, Curb);
    public static Prop Generator(float x, float y = Curb) => new("generator", x, y);
}
