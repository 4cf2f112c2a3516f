namespace Tolvane.Progression;

/// <summary>Reports the gold that was spent in unsaved inventory changes. Called when the inventory is saved.</summary>
public static class RegisterInventorySaveHandler
{
    public static void Handle(int spentGold) => QuestEvents.Add(QuestEvent.SPEND_GOLD, spentGold);
}
