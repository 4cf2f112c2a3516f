namespace Tolvane.Services;

public enum LevelEvent { LevelStart, LevelComplete, LevelFail }

/// The engine's analytics service. Its operations answer how the report went.
public interface IEngineAnalytics
{
    string CustomEvent(string name, (string Name, object Value)[] values);
    string Level(LevelEvent what, string levelName, (string Name, object Value)[] values);
}

/// The mobile analytics service. Values are texts or whole numbers.
public interface IAnalyticsSink
{
    void LogEvent(string name, (string Name, object Value)[] parameters);
}
