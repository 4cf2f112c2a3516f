using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Quests;

/// Counts long-term goals. Anybody may report to it, also while there is none.
public sealed class AchievementManager : Component
{
    public List<Achievement> achievements = [];

    public static AchievementManager? instance => App.Current.Single<AchievementManager>();

    protected override void Awake() => BecomePersistentSingle<AchievementManager>();

    protected override void Start()
    {
        foreach (var achievement in achievements) achievement.Load();
    }

    public static void RegisterEvent(AchievementEvent achievementEvent, int value, bool replacement)
    {
        if (instance is not { } manager) return;
        foreach (var achievement in manager.achievements)
        {
            if (achievement.achievementEvent != achievementEvent) continue;
            foreach (var tier in achievement.progressData)
                if (replacement) tier.Replace(value);
                else tier.Increment(value);
        }
        DevLog.Write($"ACHIEVEMENT REGISTER: {achievementEvent} {value} {replacement}");
    }

    /// Of the second to the sixth area.
    public static void UnlockArea(int areaNumber, bool replacement = false)
    {
        if (areaNumber is >= 2 and <= 6) RegisterEvent(AchievementEvent.UNLOCK_AREA_2 + areaNumber - 2, 1, replacement);
    }

    public static void UpdateStars() =>
        RegisterEvent(AchievementEvent.EARN_STAR, ChapterManager.instance?.GetStoryStars() ?? 0, replacement: true);

    public static void EnemyTypeDefeated(WeaknessTriangle.Element element)
    {
        AchievementEvent? counted = element switch
        {
            WeaknessTriangle.Element.ROCK => AchievementEvent.DEFEAT_ROCK_ENEMY,
            WeaknessTriangle.Element.PAPER => AchievementEvent.DEFEAT_PAPER_ENEMY,
            WeaknessTriangle.Element.SCISSORS => AchievementEvent.DEFEAT_SCISSORS_ENEMY,
            _ => null,
        };
        if (counted is { } kind) RegisterEvent(kind, 1, replacement: false);
    }
}
