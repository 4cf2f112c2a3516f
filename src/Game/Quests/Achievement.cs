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

    /// Tiers after the first incomplete one get at least its value, since they may have been added after it was saved.
    /// They keep a higher one of their own: flag tiers can be reached in any order.
    public void Load()
    {
        progressData = [.. tiers.Select(static tier => new AchievementProgress(tier))];
        int? carried = null;
        foreach (var tier in progressData)
        {
            tier.Load();
            if (carried is { } value)
            {
                tier.progressData.currentValue = Math.Max(tier.progressData.currentValue, value);
                tier.progressData.isClaimed &= tier.isComplete;
            }
            else if (!tier.isComplete) carried = tier.progressData.currentValue;
        }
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
