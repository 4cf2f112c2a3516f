using Tolvane.Progression;

namespace Tolvane.Quests.BeginnerQuestSystem;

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

    public bool isVisible
    {
        get;
        set
        {
            field = value;
            onVisibleChange?.Invoke(value);
        }
    }

    public string durationCountdown
    {
        get;
        set
        {
            field = value;
            onDurationCountdownChange?.Invoke(value);
        }
    } = "";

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

    public int selectedDayIndex
    {
        get;
        set
        {
            field = value;
            onSelectedDayIndexChange?.Invoke(value);
        }
    }

    public List<DayUIModel> days
    {
        get;
        set
        {
            field = value;
            onDaysModelChange?.Invoke(value);
        }
    } = [];

    public List<QuestModel> currentQuests
    {
        get;
        set
        {
            field = value;
            onCurrentQuestsChange?.Invoke(value);
        }
    } = [];

    public bool HasNotif
    {
        get;
        set
        {
            field = value;
            onHasNotifChange?.Invoke(value);
        }
    }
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

    public bool isUnlocked
    {
        get;
        set
        {
            field = value;
            onUnlockChange?.Invoke(value);
        }
    }

    public bool isSelected
    {
        get;
        set
        {
            field = value;
            onSelectedChange?.Invoke(value);
        }
    }

    public bool hasNotif
    {
        get;
        set
        {
            field = value;
            onHasNotifChange?.Invoke(value);
        }
    }

    /// Every quest is claimed.
    public bool isComplete
    {
        get;
        set
        {
            field = value;
            onCompleteChange?.Invoke(value);
        }
    }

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

    public bool isVisible
    {
        get;
        set
        {
            field = value;
            onVisibleChange?.Invoke(value);
        }
    }

    public string description
    {
        get;
        set
        {
            field = value;
            onDescriptionChange?.Invoke(value);
        }
    } = "";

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

    public ItemAmountPair? mainReward
    {
        get;
        set
        {
            field = value;
            onMainRewardChange?.Invoke(value);
        }
    }

    public ItemAmountPair? otherReward
    {
        get;
        set
        {
            field = value;
            onOtherRewardChange?.Invoke(value);
        }
    }
}
