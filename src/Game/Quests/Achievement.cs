using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Persistence.Cloud;
using Tolvane.Progression;

namespace Tolvane.Quests;

/// One tier of an achievement.
public sealed class AchievementData : Asset
{
    /// Unique over all tiers; the key of its saved progress.
    public int id;

    /// The target.
    public int count;
    public ItemAmountPair[] rewards = [];
}

/// A long-term goal with tiers, the easiest first.
public sealed class Achievement
{
    public AchievementEvent achievementEvent;
    public AchievementData[] tiers = [];

    public AchievementProgress[] progressData { get; private set; } = [];

    /// Tiers after the first incomplete one take over its value, since they may have been added after it was saved.
    public void Load()
    {
        int? reached = null;
        progressData = [.. tiers.Select(tier =>
        {
            var progress = new AchievementProgress(tier);
            if (reached is { } value) progress.progressData.currentValue = value;
            else progress.Load();
            if (!progress.isComplete) reached ??= progress.progressData.currentValue;
            return progress;
        })];
    }
}

public sealed class AchievementProgress(AchievementData achievement)
{
    public AchievementProgressData progressData { get; private set; } = new() { id = achievement.id };

    public bool isComplete => progressData.currentValue >= achievement.count;

    public void Load()
    {
        var saved = DataManager.LoadAchievementProgress(achievement.id);
        progressData.currentValue = saved.currentValue;
        progressData.isClaimed = saved.isClaimed;
    }

    public void Replace(int value)
    {
        progressData.currentValue = value;
        DataManager.SaveAchievementProgress(progressData);
        AutoSave.SaveAchievement(achievement.id);
    }

    public void Increment(int value) => Replace(Saturating.Add(progressData.currentValue, value));
}
