using Tolvane.Core;
using Tolvane.Progression;

namespace Tolvane.Quests.Beginner;

/// What the track's screen shows.
public sealed class MainUIModel
{
    public Action<bool>? onVisibleChange { get; set; }
    public Action<string>? onDurationCountdownChange { get; set; }
    public Action<int, int>? onCapsProgressChange { get; set; }
    public Action<int>? onSelectedDayIndexChange { get; set; }
    public Action<List<DayUIModel>>? onDaysModelChange { get; set; }
    public Action<List<QuestModel>>? onCurrentQuestsChange { get; set; }
    public Action<bool>? onHasNotifChange { get; set; }
    public Action? onCloseButtonClick { get; set; }
    public Action<DayUIModel>? onDayButtonClick { get; set; }

    public DateTime startDate { get; set; }

    /// In days.
    public int dayDuration { get; set; }

    public bool isVisible { get; set => Observed.Set(ref field, value, onVisibleChange); }
    public string durationCountdown { get; set => Observed.Set(ref field, value, onDurationCountdownChange); } = "";

    public int currentCaps
    {
        get;
        set
        {
            field = value;
            onCapsProgressChange?.Invoke(value, maxCaps);
        }
    }

    public int maxCaps
    {
        get;
        set
        {
            field = value;
            onCapsProgressChange?.Invoke(currentCaps, value);
        }
    }

    public int selectedDayIndex { get; set => Observed.Set(ref field, value, onSelectedDayIndexChange); }
    public List<DayUIModel> days { get; set => Observed.Set(ref field, value, onDaysModelChange); } = [];
    public List<QuestModel> currentQuests { get; set => Observed.Set(ref field, value, onCurrentQuestsChange); } = [];
    public bool HasNotif { get; set => Observed.Set(ref field, value, onHasNotifChange); }
}

/// What a day's button shows.
public sealed class DayUIModel
{
    public Action<bool>? onUnlockChange { get; set; }
    public Action<bool>? onSelectedChange { get; set; }
    public Action<bool>? onHasNotifChange { get; set; }
    public Action<bool>? onCompleteChange { get; set; }
    public Action<DayUIModel>? onDayButtonClick { get; set; }

    public int dayIndex { get; init; }
    public List<QuestModel> quests { get; init; } = [];

    public bool isUnlocked { get; set => Observed.Set(ref field, value, onUnlockChange); }
    public bool isSelected { get; set => Observed.Set(ref field, value, onSelectedChange); }
    public bool hasNotif { get; set => Observed.Set(ref field, value, onHasNotifChange); }

    /// Every quest is claimed.
    public bool isComplete { get; set => Observed.Set(ref field, value, onCompleteChange); }

    public static class Factory
    {
        public static List<DayUIModel> CreateDayUIModels(List<DayModel> days) => [.. days.Select(Create)];
        public static bool AllClaimed(List<QuestModel> quests) => quests.TrueForAll(static quest => quest.isClaimed);
        public static bool HasClaimableQuest(List<QuestModel> quests) => quests.Exists(static quest => quest.IsClaimable);

        static DayUIModel Create(DayModel day, int index)
        {
            var model = new DayUIModel
            {
                dayIndex = index,
                isUnlocked = day.unlocked,
                quests = day.quests,
                isComplete = AllClaimed(day.quests),
                hasNotif = HasClaimableQuest(day.quests),
            };
            day.onUnlockedChange += isUnlocked => model.isUnlocked = isUnlocked;
            return model;
        }
    }
}

/// What a quest's row shows.
public sealed class EntryUIModel
{
    public Action<bool>? onVisibleChange { get; set; }
    public Action<string>? onDescriptionChange { get; set; }
    public Action<int, int>? onProgressChange { get; set; }
    public Action<bool, bool>? onStateChange { get; set; }
    public Action<ItemAmountPair?>? onMainRewardChange { get; set; }
    public Action<ItemAmountPair?>? onOtherRewardChange { get; set; }
    public Action<EntryUIModel>? onClaimClick { get; set; }
    public Action<EntryUIModel>? onShortcutClick { get; set; }

    public QuestModel? questModel { get; set; }

    public bool isVisible { get; set => Observed.Set(ref field, value, onVisibleChange); }
    public string description { get; set => Observed.Set(ref field, value, onDescriptionChange); } = "";

    public int currentProgress
    {
        get;
        set
        {
            field = value;
            onProgressChange?.Invoke(value, requiredProgress);
        }
    }

    public int requiredProgress
    {
        get;
        set
        {
            field = value;
            onProgressChange?.Invoke(currentProgress, value);
        }
    }

    public bool isComplete
    {
        get;
        set
        {
            field = value;
            onStateChange?.Invoke(value, isClaimed);
        }
    }

    public bool isClaimed
    {
        get;
        set
        {
            field = value;
            onStateChange?.Invoke(isComplete, value);
        }
    }

    public ItemAmountPair? mainReward { get; set => Observed.Set(ref field, value, onMainRewardChange); }
    public ItemAmountPair? otherReward { get; set => Observed.Set(ref field, value, onOtherRewardChange); }
}
