using Tolvane.Content.Stages;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Content.Brawlers;

/// Who goes into battle: a leader and one to swap with.
static class Team
{
    public static readonly string[] Standard = ["teyan", "divuz"];

    public static CharacterSelectData[] Everybody
    {
        get
        {
            var roster = App.Current.State<Roster>();
            return [roster.Teyan, roster.Divuz, roster.Viraz];
        }
    }

    public static CharacterSelectData?[] First() => Of(Standard);

    /// Until moves are earned, everybody brings all of them.
    public static CharacterSelectData?[] Of(params IEnumerable<string> names)
    {
        foreach (var brawler in Everybody)
            foreach (var move in brawler.unlockableMoves.movesData) move.isLent = true;
        return [.. names.Select(static name => Everybody.First(brawler => brawler.figure == name))];
    }

    /// The first of the others comes along. Whoever leads now does so after a restart, too.
    public static void Lead(CharacterSelectData leader)
    {
        var game = GameManager.instance!;
        game.selectedCharactersData = [leader, Everybody.First(other => other != leader)];
        game.SetSelectedCharacterData(leader, isTrial: false);
        game.SaveCharacterLoadout();
    }

    public static CharacterManager CreateManager() => new() { characters = Everybody };

    /// Until levels are earned, everybody has the one that the stage is made for, also after a harder one.
    public static void KeepUpWith(StageLayout stage)
    {
        var difficulty = GameManager.instance?.stageDifficulty ?? StageInfo.Difficulty.EASY;
        var level = App.Current.State<GivenLevel>().Level ?? stage.At(difficulty).Team;
        foreach (var brawler in Everybody) brawler.data.currentLevel = level;
    }

    /// Set by those who try out how a stage goes with a team of that level.
    public sealed class GivenLevel
    {
        public int? Level;
    }
}
