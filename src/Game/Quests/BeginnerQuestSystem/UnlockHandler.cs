using Tolvane.Core.Wiring;
using Tolvane.Engine;
using Tolvane.Engine.Storage;
using Tolvane.Persistence;

namespace Tolvane.Quests.BeginnerQuestSystem;

/// What is stored of the track.
[StoredName("Tolvane.BeginnerQuestSystem.BeginnerQuestData")]
public sealed class BeginnerQuestData : IUniqueAddress
{
    public bool unlocked;

    /// In ticks.
    public long startDate;
    public List<QuestProgressData> dataList = [];

    public string GetId() => "beginner_quest";
}

public sealed class QuestProgressData
{
    public string id = "";
    public bool isClaimed;
    public int currentProgress;
}

/// Unlocks the beginner track and starts its days now, also if it was unlocked before.
public static class UnlockHandler
{
    public static void Process()
    {
        var now = App.Current.Clock.Now;
        if (Locator.Default.GetService<BeginnerQuestModelProvider>()?.model is { } model)
        {
            model.startDate = now;
            model.unlocked = true;
        }
        var saved = new SingleRecordContext<BeginnerQuestData>();
        saved.Load();
        saved.content.unlocked = true;
        saved.content.startDate = now.Ticks;
        saved.Save();
    }
}
