using Tolvane.Dialogues;
using Tolvane.Fight.Stages;

namespace Tolvane.Town.Tutorial;

// Not used by the game itself

/// <summary>A condition that is met once the stage is won on `_difficulty`. Always met for MEDIUM, because no stage has this difficulty.</summary>
public sealed class StageCompleteCondition : ScriptableCondition
{
    public StageInfo _stageInfo;
    public StageInfo.Difficulty _difficulty;

    public override string GetDescription() =>
        $"Complete {_stageInfo.chapterNumber}-{_stageInfo.stageNumber} "
        + (_difficulty == StageInfo.Difficulty.EASY ? "story mode" : "hard mode");

    public override bool IsSatisfied() => _difficulty switch
    {
        StageInfo.Difficulty.EASY => _stageInfo.Model.IsEasyDone,
        StageInfo.Difficulty.HARD => _stageInfo.Model.IsHardDone,
        _ => true,
    };
}
