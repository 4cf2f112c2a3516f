using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;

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

    /// Story stars that open it.
    public int requiredStarsFromPrevStage = 10;
    public List<StageInfo> stages = [];

    public bool unlocked { get; set; }
    public int currentStars { get; private set; }
    public int maxStars { get; private set; } = 30;

    /// All records first: whether a stage is open depends on the one before.
    public virtual void LoadStagesData()
    {
        foreach (var stage in stages) stage.SetData(DataManager.GetStageData(stage.chapterNumber, stage.stageNumber, stage.isEvent));
        foreach (var stage in stages) stage.UpdateModel();
    }

    public virtual void LoadChapterInfo() => (unlocked, currentStars, maxStars) = (IsUnlocked(), CountStars(), CountMaxStars());

    public virtual bool IsUnlocked() => isEvent || DataManager.IsChapterUnlocked(chapterNumber);

    public string GetLocalChapterName() => LocalizationTermConstants.GetLocalized(chapterName);
    public int CountStars() => stages.Sum(static stage => stage.CountStars());
    public int CountMaxStars() => stages.Count * StarsOfStage;
    public StageInfo? GetLastStage() => stages.LastOrDefault();
    public StageInfo? GetStageInfo(int stageNumber) => stages.Find(stage => stage.stageNumber == stageNumber);

    public StageInfo? GetHighestUnlockedLevel() => stages.FindLast(static stage =>
        stage.GetModel(new())!.IsEasyDone) ?? stages.FirstOrDefault();

    public bool IsChapterComplete(bool allDifficulty) => allDifficulty ? currentStars >= maxStars
        : GetLastStage()?.GetModel(new())!.IsEasyDone ?? false;

    public ChapterInfo? GetPreviousChapter() =>
        ChapterManager.instance is { } manager && manager.storyChapters.IndexOf(this) is > 0 and var position
            ? manager.storyChapters[position - 1] : null;

    public ChapterInfo? GetNextChapter() =>
        ChapterManager.instance is { } manager && chapterNumber >= 0 && chapterNumber < manager.storyChapters.Count
            ? manager.storyChapters[chapterNumber] : null;

    public bool IsAvailableForUnlock() =>
        GetPreviousChapter() is { } previous && (previous.GetLastStage()?.GetModel(new())!.IsEasyDone ?? true)
        && ChapterManager.instance!.GetStoryStars() >= requiredStarsFromPrevStage;

    public void UnlockChapter()
    {
        DataManager.UnlockChapter(chapterNumber);
        unlocked = true;
    }

    public void Reset() => DataManager.ResetChapter(chapterNumber);
}
