using Tolvane.Persistence;
using Tolvane.Stages;

namespace Tolvane.Tutorial;

/// <summary>
/// A condition that is met once a stage is cleared on HARD. This is `_stageInfo`.
/// With `_useLastStage`, it is the stage that was selected last in the area played last.
/// </summary>
public sealed class HardModeCompletedCondition : ScriptableCondition
{
    public bool _useLastStage;
    public StageInfo _stageInfo = null!;

    public override string GetDescription() =>
        _useLastStage ? "Complete hard mode." : $"Complete {_stageInfo.chapterNumber}-{_stageInfo.stageNumber} hard mode";

    public override bool IsSatisfied() => (_useLastStage ? FindLastStage() : _stageInfo) is { Model.IsHardDone: true };

    /// <summary>
    /// Returns the stage that was selected last in the area played last. If there is none, returns the highest unlocked stage of that area.
    /// </summary>
    static StageInfo? FindLastStage()
    {
        var areaId = PlayHistory.GetRecentStoryPlay().lastStoryAreaId;
        if (ChapterManager.instance!.storyChapters.Find(chapter => $"{chapter.chapterNumber}" == areaId) is not { } area) return null;
        var selected = PlayHistory.GetAreaHistory(areaId).selectedStageId;
        return area.stages.Find(stage => stage.id == selected) ?? area.stages.FindLast(static stage => stage.Model.IsUnlocked);
    }
}
