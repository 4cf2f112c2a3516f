using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Tutorial;

namespace Tolvane.Quests.Beginner;

/// The whole beginner track.
public sealed class MainConfig : Asset
{
    /// For authors: the sum of all main rewards.
    public int totalVavivCaps;

    /// In days from the unlock.
    public int featureDuration = 7;
    public DayConfig[] days = [];
    public ConditionState unlockRequirement = new();
}

public sealed class DayConfig : Asset
{
    public QuestConfig[] entries = [];
}

public sealed class QuestConfig : Asset
{
    /// The key of its saved progress; it must never change.
    public string id = "";

    /// A term; {0} stands for `requiredProgress`.
    public string description = "";
    public DailyQuestManager.QuestEvent eventType;
    public int requiredProgress;

    /// Starts at 0 instead of the player's all-time total.
    public bool recordsNewOnly;

    /// The main reward is the track's caps.
    public ItemAmountPair? otherReward, mainReward;
    public ShortcutAction? shortcutAction;
}
