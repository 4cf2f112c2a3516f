namespace Tolvane.Stages;

/// What a victory pays: much for the first one, a little for each further one.
public sealed class StageGoldRewardComputationHandler
{
    public int Handle(StageInfo stageInfo, StageInfo.Difficulty difficulty)
    {
        var level = stageInfo.GetLevelInfoOfDifficulty(difficulty).level;
        var isDone = stageInfo.Model.Of(difficulty).CountStar() > 0;
        return isDone ? level * 15 : level * 50 + 100;
    }
}
