using Tolvane.Core.GameEventSystem;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Quests;

namespace Tolvane.Modes;

/// Tickets for event stages, and for quick loot where there is no energy. Stored at every change.
public sealed class SkipTicketSystem : Component
{
    /// What a new player has, and the most that comes with time.
    public int _initialTicket = 20, _maxTicket = 20;

    public static SkipTicketSystem? instance => App.Current.Single<SkipTicketSystem>();

    public int ticket => DataManager.GetTicket(_initialTicket);

    protected override void Awake() => BecomePersistentSingle<SkipTicketSystem>();

    /// The caller has made sure that there are enough.
    public void ConsumeTicket(int count)
    {
        GameEventManager.instance?.Publish(new(DailyQuestManager.QuestEvent.USE_TICKET, count, replacement: false));
        DataManager.SaveTicket(ticket - count);
    }

    /// Gifts come on top of a full wallet; what comes with time does not.
    public void RecoverTicket(int count, bool hasLimit) => DataManager.SaveTicket(hasLimit ? Math.Clamp(ticket + count, 0, _maxTicket) : ticket + count);
}
