namespace Tolvane.Fight.Stages;

/// <summary>Computes the gold for winning a stage. The first victory at a difficulty gives more than later ones.</summary>
public sealed class StageGoldRewardComputationHandler
{
    public int Handle(StageInfo stageInfo, StageInfo.Difficulty difficulty)
    {
        var level = stageInfo.GetLevelInfoOfDifficulty(difficulty).level;
        return stageInfo.Model.IsDone(difficulty) ? level * 15 : level * 50 + 100;
    }
}
