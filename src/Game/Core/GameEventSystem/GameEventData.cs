using Tolvane.Engine.Storage;
using Tolvane.Persistence;

namespace Tolvane.Core.GameEventSystem;

/// How often everything that quests can count has happened since the first day.
[StoredName("Tolvane.GameEventSystem.GameEventData")]
public sealed class GameEventData : IUniqueAddress
{
    public bool unlocked;
    public long startDate;

    /// In the order in which they first happened.
    public List<ProgressData> dataList = [];

    public string GetId() => "game_event_data";

    /// One that was never counted is added with 0.
    public ProgressData GetEventProgress(string eventTypeStr)
    {
        foreach (var known in dataList)
            if (known.id == eventTypeStr) return known;
        var made = new ProgressData { id = eventTypeStr };
        dataList.Add(made);
        return made;
    }
}

public sealed class ProgressData
{
    public string id = "";
    public int count;
}
