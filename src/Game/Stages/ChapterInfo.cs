using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Quests;
using Tolvane.Roguelite;
using Tolvane.Tutorial;

namespace Tolvane.Stages;

/// A chapter of the story, which is one area of the map.
public class ChapterInfo : Asset
{
    const int StarsOfStage = 6;

    /// A term.
    public string chapterName = "HIDEOUT";
    public int chapterNumber = 1;
    public bool isEvent;
    public bool isRoguelite;

    /// Names of remote values: whether the chapter is there, whether its banner hangs, and its end in words. Without the first it
    /// always is, with its banner.
    public string remoteKey = "", remoteBannerKey = "", remoteDurationKey = "";
    public EventStageBannerData bannerData = new();

    /// Story stars that open it, after the chapter before was won.
    public int requiredStarsFromPrevStage = 10;

    /// In place of both.
    public ConditionState? _customUnlockCondition;
    public List<StageInfo> stages = [];
    public List<RogueStageLayout> rogueStages = [];

    public bool unlocked { get; set; }
    public int currentStars { get; private set; }
    public int maxStars { get; private set; } = 30;

    /// All records first: whether a stage is open depends on the one before.
    public virtual void LoadStagesData()
    {
        foreach (var layout in rogueStages) layout.LoadProgress();
        foreach (var stage in stages) stage.SetData(DataManager.GetStageData(stage.chapterNumber, stage.stageNumber, stage.isEvent));
        foreach (var stage in stages) stage.UpdateModel();
    }

    public virtual void LoadChapterInfo() => (unlocked, currentStars, maxStars) = (IsUnlocked(), CountStars(), CountMaxStars());

    public virtual bool IsUnlocked() => isEvent || DataManager.IsChapterUnlocked(chapterNumber);

    public bool IsActive()
    {
        if (remoteKey.Trim().Length == 0) return true;
        RemoteConfigManager.GetValue(remoteKey, out long number);
        App.Current.Log.Info($"Loaded event:{isEvent} name:{chapterName}  active: {number}");
        return number == 1;
    }

    public bool IsBannerActive()
    {
        if (remoteKey.Trim().Length == 0) return true;
        RemoteConfigManager.GetValue(remoteBannerKey, out long number);
        return number == 1;
    }

    public string GetLocalChapterName() => LocalizationTermConstants.GetLocalized(chapterName);
    public int CountStars() => stages.Sum(static stage => stage.CountStars());
    public int CountMaxStars() => stages.Count * StarsOfStage;
    public StageInfo? GetLastStage() => stages.LastOrDefault();
    public StageInfo? GetStageInfo(int stageNumber) => stages.Find(stage => stage.stageNumber == stageNumber);

    public StageInfo? GetHighestUnlockedLevel() => stages.FindLast(static stage =>
        stage.Model.IsEasyDone) ?? stages.FirstOrDefault();

    public bool IsChapterComplete(bool allDifficulty) => allDifficulty ? currentStars >= maxStars
        : GetLastStage()?.Model.IsEasyDone ?? false;

    public ChapterInfo? GetPreviousChapter() =>
        ChapterManager.instance is { } manager && manager.storyChapters.IndexOf(this) is > 0 and var position
            ? manager.storyChapters[position - 1] : null;

    public ChapterInfo? GetNextChapter() =>
        ChapterManager.instance is { } manager && chapterNumber >= 0 && chapterNumber < manager.storyChapters.Count
            ? manager.storyChapters[chapterNumber] : null;

    public bool IsAvailableForUnlock() => _customUnlockCondition?.IsSatisfied() ?? IsDefaultConditionComplete();

    public bool IsDefaultConditionComplete() =>
        GetPreviousChapter() is { } previous && (previous.GetLastStage()?.Model.IsEasyDone ?? true)
        && ChapterManager.instance!.GetStoryStars() >= requiredStarsFromPrevStage;

    public void UnlockChapter()
    {
        DataManager.UnlockChapter(chapterNumber);
        AchievementManager.UnlockArea(chapterNumber);
        unlocked = true;
    }

    public void Reset() => DataManager.ResetChapter(chapterNumber);
}
