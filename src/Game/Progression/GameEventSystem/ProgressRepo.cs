using Tolvane.Persistence;

namespace Tolvane.Progression.GameEventSystem;

/// <summary>Loads and saves the totals of the quest events.</summary>
public sealed class ProgressRepo
{
    readonly SingleRecordContext<GameEventData> _dataContext = new();

    public void Load() => _dataContext.Load();
    public void Save() => _dataContext.Save();
    public GameEventData GetData() => _dataContext.content;

    // Not used by the game itself

    public void SetData(GameEventData data) => _dataContext.content = data;
}
