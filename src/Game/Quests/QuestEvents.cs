using Tolvane.Core.GameEventSystem;

namespace Tolvane.Quests;

/// The two ways to report quest progress.
public static class QuestEvents
{
    /// Receivers add the value to their progress.
    public static void Add(DailyQuestManager.QuestEvent kind, int value = 1) =>
        GameEventManager.instance!.Publish(new(kind, value, replacement: false));

    /// The value is an absolute level.
    public static void Reach(DailyQuestManager.QuestEvent kind, int value) =>
        GameEventManager.instance!.Publish(new(kind, value, replacement: true));
}
