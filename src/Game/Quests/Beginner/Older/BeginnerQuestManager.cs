using System.Globalization;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Quests;

/// The older track as authored.
public sealed class BeginnerQuestData : Asset
{
    public BeginnerQuest BeginnerQuest = new();
}

/// Keeps the record of the older beginner track. It hears no quest events: only `QuestProgress` moves its slots.
public sealed class BeginnerQuestManager : Component
{
    const int LastDay = 7;

    public BeginnerQuestData beginnerQuestData = null!;

    public static BeginnerQuestManager? Instance => App.Current.Single<BeginnerQuestManager>();
    public BeginnerQuest BeginnerQuest => beginnerQuestData.BeginnerQuest;

    /// The older track counts in UTC.
    public TimeSpan Elapsed => UtcNow - BeginnerQuest.StartDate;

    DateTime UtcNow => App.Clock.Now.ToUniversalTime();

    protected override void Awake() => BecomePersistentSingle<BeginnerQuestManager>();

    protected override void Start() => Load();

    /// Without a stored record the event starts now.
    public void Load()
    {
        var authored = BeginnerQuest.Days;
        beginnerQuestData.BeginnerQuest = DataManager.LoadBeginnerQuest() ?? new()
        {
            Days = authored,
            StartDateString = UtcNow.ToString("o", CultureInfo.InvariantCulture),
        };
        BeginnerQuest.QuestMaxTime = TimeSpan.FromDays(BeginnerQuest.DurationInDays);
        UpdateCurrentDay();
        InitializeDaySlot();
        Save();
    }

    /// From the stored start text. One that is no date is logged, and changes nothing.
    public void UpdateCurrentDay()
    {
        if (!DateTime.TryParse(BeginnerQuest.StartDateString, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var start))
        {
            App.Log.Error($"The beginner quest's start '{BeginnerQuest.StartDateString}' is no date.");
            return;
        }
        BeginnerQuest.StartDate = start;
        BeginnerQuest.CurrentDay = Math.Clamp(Elapsed.Days + 1, 1, LastDay);
    }

    public void InitializeDaySlot()
    {
        foreach (var (index, day) in BeginnerQuest.Days.Index()) day.IsLocked = Elapsed.Days < index;
    }

    /// Counts tokens, up to the total.
    public void AddRequireCurrentValue(int amount)
    {
        if (BeginnerQuest.RequireCurrentValue >= BeginnerQuest.RequireTotalValue) return;
        BeginnerQuest.RequireCurrentValue = Math.Min(BeginnerQuest.RequireCurrentValue + amount, BeginnerQuest.RequireTotalValue);
        Save();
    }

    /// The value is a level that was reached, not an increase.
    public void QuestProgress(int dayIndex, int slotIndex, int value)
    {
        var slot = BeginnerQuest.Days[dayIndex].Slots[slotIndex];
        if (slot.IsCompleted) return;
        slot.RequireCurrentValue = Math.Min(Math.Max(slot.RequireCurrentValue, value), slot.RequireTotalValue);
        if (slot.RequireCurrentValue == slot.RequireTotalValue) slot.IsClaimable = true;
        Save();
    }

    public void Save() => DataManager.SaveBeginnerQuest(BeginnerQuest);
}
