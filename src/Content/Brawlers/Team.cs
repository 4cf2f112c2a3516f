using Tolvane.Engine;
using Tolvane.Progression;

namespace Tolvane.Content.Brawlers;

/// Who goes into battle: a leader and, where there is one, a partner to swap with.
public static class Team
{
    /// The practice team of scenes that are opened by themselves.
    public static readonly string[] Standard = ["teyan", "divuz"];

    /// All brawlers, unlocked or not.
    public static CharacterSelectData[] Fighters => Roster.All;

    static Roster Roster => App.Current.State<Roster>();

    /// A new player's team.
    public static CharacterSelectData?[] First() => [Roster.Teyan, null];

    /// A practice team by the names of its figures. They are copies: the player's own levels and locks are not touched.
    public static CharacterSelectData?[] Practice(IEnumerable<string> figures, int level = 1) =>
        [.. figures.Select(figure => Fighters.First(brawler => brawler.figure == figure).CopyAtLevel(level))];
}
