using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Progression;

namespace Tolvane.Content.Brawlers;

/// Who goes into battle: a leader and, where there is one, a partner to swap with.
public static class Team
{
    /// The practice team of scenes that are opened by themselves.
    public static readonly string[] Standard = ["teyan", "divuz"];

    /// All who have a kit, unlocked or not.
    public static CharacterSelectData[] Fighters => [.. Roster.All.Where(static brawler => brawler.CanFight)];

    /// Those whom the player may take into a fight.
    public static CharacterSelectData[] Owned => [.. Fighters.Where(static brawler => brawler.data.unlocked)];

    static Roster Roster => App.Current.State<Roster>();

    /// A new player's team.
    public static CharacterSelectData?[] First() => [Roster.Teyan, null];

    /// A practice team by the names of its figures. They are copies: the player's own levels and locks are not touched.
    public static CharacterSelectData?[] Practice(IEnumerable<string> figures, int level = 1) =>
        [.. figures.Select(figure => Fighters.First(brawler => brawler.figure == figure).CopyAtLevel(level))];

    /// The strongest of the other owned brawlers comes along. The choice of leader is saved.
    public static void Lead(CharacterSelectData leader)
    {
        var game = GameManager.instance!;
        game.selectedCharactersData = [leader, Owned.Where(other => other != leader).MaxBy(static other => other.data.currentLevel)];
        game.SetSelectedCharacterData(leader, isTrial: false);
        game.SaveCharacterLoadout();
    }

    /// Selects the saved leader, or Teyan when that one may not fight.
    public static void Restore()
    {
        var saved = Roster.All[GameManager.instance!.LoadCharacterLoadout()];
        Lead(Owned.Contains(saved) ? saved : Roster.Teyan);
    }
}
