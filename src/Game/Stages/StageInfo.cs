using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Progression;

namespace Tolvane.Stages;

/// One stage of the catalogue.
public sealed class StageInfo : Asset
{
    public enum Difficulty { EASY, MEDIUM, HARD }

    /// Both count from 1.
    public int chapterNumber = 1, stageNumber = 1;
    public bool isEvent;
    public string eventName = "Event";

    /// The very first stage, which teaches the moves.
    public bool isTutorial;

    /// Minutes in which its star is earned.
    public float stageTime = 3;
    public WeaknessTriangle.Element recommendedType;
    public StageLevelInfo easyLevel, mediumLevel, hardLevel;
    public ItemAmountPair? autoLootReward;
    public int autoLootGold;

    public string idPrefix => isEvent ? "e" : "";
    public string id => $"{idPrefix}{chapterNumber}-{stageNumber}";

    string ModelKey => $"{chapterNumber}-{stageNumber}-story{(isEvent ? "_event" : "")}";

    /// The progress in this stage. Before anything was loaded there is none, unless the caller brings an empty one.
    public StageDataModel? GetModel(StageDataModel? instanceIfNull)
    {
        var models = GenericModelContainer.Default;
        if (models.Find<StageDataModel>(ModelKey) is { } known) return known;
        if (instanceIfNull == null) App.Current.Log.Error($"Failed to load model for {ModelKey}");
        else models.AddModel(instanceIfNull, ModelKey);
        return instanceIfNull;
    }

    StageDataModel Model => GetModel(new())!;

    public void SetData(StageSavedData saved)
    {
        Model.EasyData.InitData(saved.normalStars);
        Model.HardData.InitData(saved.hardStars);
        UpdateModel();
    }

    public void Init() => UpdateModel();

    /// A stage opens when the one before it was won on easy, also across chapters.
    public void UpdateModel()
    {
        var previous = isEvent ? GetPreviousEventStageInfo() : GetPreviousStageInfo();
        Model.IsUnlocked = previous == null || previous.Model.EasyData.CountStar() > 0;
    }

    public StageSavedData ToStageData() => new()
    {
        chapterNum = chapterNumber, stageNum = stageNumber, normalStars = Model.EasyData.ToIntArray(),
        hardStars = Model.HardData.ToIntArray(),
    };

    public int CountStoryStars() => Model.EasyData.CountStar();
    public int CountHardStars() => Model.HardData.CountStar();
    public int CountStars() => CountStoryStars() + CountHardStars();

    public Difficulty GetMaxDifficultyAvailable() => Model.IsHardModeUnlocked ? Difficulty.HARD : Difficulty.EASY;
    public int GetHighestDifficultyAvailable() => (int)GetMaxDifficultyAvailable();
    public Difficulty GetLastAvailableDifficulty() => GetMaxDifficultyAvailable();

    /// Nothing for the middle one, which no menu offers.
    public StageLevelInfo GetLevelInfoOfDifficulty(Difficulty difficulty) => difficulty switch
    {
        Difficulty.EASY => easyLevel,
        Difficulty.HARD => hardLevel,
        _ => default,
    };

    public bool AutoLootUnlocked() => Model.IsHardDone;
    public DateTime GetQuickLootCD() => DataManager.GetQuicklootEndCooldown(chapterNumber, stageNumber);

    // Neighbours

    public StageInfo? GetPreviousStageInfo()
    {
        if (ChapterManager.instance is not { } manager) return null;
        var own = ChapterAt(manager, chapterNumber - 1);
        if (own == null) return null;
        return stageNumber > 1 && stageNumber - 2 < own.stages.Count ? own.stages[stageNumber - 2]
            : ChapterAt(manager, chapterNumber - 2)?.GetLastStage();
    }

    static ChapterInfo? ChapterAt(ChapterManager manager, int position) =>
        position >= 0 && position < manager.storyChapters.Count ? manager.storyChapters[position] : null;

    public StageInfo? GetPreviousEventStageInfo() =>
        ChapterManager.instance?.GetChapterInfo(chapterNumber, isEvent: true, isAvailableOnly: false) is { } chapter
        && stageNumber > 1 && stageNumber - 2 < chapter.stages.Count ? chapter.stages[stageNumber - 2] : null;

    /// By numbers, so a list with a gap ends there.
    public StageInfo? GetNextStageInfo()
    {
        if (ChapterManager.instance is not { } manager) return null;
        if (manager.GetChapterInfo(chapterNumber, isEvent, isAvailableOnly: isEvent) is not { } chapter) return null;
        return stageNumber < chapter.stages.Count
            ? chapter.GetStageInfo(stageNumber + 1)
            : manager.GetChapterInfo(chapterNumber + 1, isEvent, isAvailableOnly: isEvent)?.GetStageInfo(1);
    }

    public ChapterInfo? GetChapterInfo() => ChapterManager.instance?.GetChapterInfo(chapterNumber, isEvent, isAvailableOnly: false);
}
