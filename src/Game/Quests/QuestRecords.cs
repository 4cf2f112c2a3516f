namespace Tolvane.Quests;

/// What is stored of one quest.
public sealed class DailyQuestProgressData
{
    public int id = -1;
    public int currentValue;
    public bool claimed;

    public void ToProgress(DailyQuestProgress progress)
    {
        id = progress.quest.id;
        progress.currentValue = currentValue;
        progress.claimed = claimed;
    }
}

/// What is stored of one step of an achievement.
public sealed class AchievementProgressData
{
    public int id;
    public int currentValue;
    public bool isClaimed;
}
