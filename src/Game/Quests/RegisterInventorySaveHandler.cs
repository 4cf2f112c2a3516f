namespace Tolvane.Quests;

/// Reports the gold that was spent in temporary changes, once they are saved.
public static class RegisterInventorySaveHandler
{
    public static void Handle(int spentGold) => QuestEvents.Add(DailyQuestManager.QuestEvent.SPEND_GOLD, spentGold);
}
