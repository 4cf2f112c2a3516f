using Tolvane.Content.Brawlers;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Progression;

namespace Tolvane.Content.Stages;

/// Who goes into battle: a leader and one to swap with.
static class Team
{
    public static CharacterSelectData[] Everybody
    {
        get
        {
            var roster = App.Current.State<Roster>();
            return [roster.Teyan, roster.Divuz, roster.Viraz];
        }
    }

    /// Until moves are earned, everybody brings all of them.
    public static CharacterSelectData?[] First()
    {
        foreach (var brawler in Everybody)
            foreach (var move in brawler.unlockableMoves.movesData) move.isLent = true;
        return [Everybody[0], Everybody[1]];
    }

    /// The first of the others comes along.
    public static void Lead(CharacterSelectData leader) =>
        GameManager.instance!.selectedCharactersData = [leader, Everybody.First(other => other != leader)];

    /// Until levels are earned, nobody is weaker than the stage expects.
    public static void KeepUpWith(StageLayout stage)
    {
        foreach (var brawler in Everybody) brawler.data.currentLevel = Math.Max(brawler.data.currentLevel, stage.Level);
    }
}
