using Tolvane.Combat;

namespace Tolvane.Content.Stages;

/// An event: hand-built stages without perks, which lend one brawler and give its caps. `Key` begins its remote keys.
sealed record EventChapter(string Name, string Key, Character.CharacterName Brawler, string Song)
{
    public required StageLayout[] Stages
    {
        get;
        init => field = [.. value.Select(stage => stage with { IsEvent = true, Lends = Brawler, Song = Song })];
    }
}
