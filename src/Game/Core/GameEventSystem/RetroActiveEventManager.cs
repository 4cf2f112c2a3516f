using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Quests;

namespace Tolvane.Core.GameEventSystem;

/// Tells quests what had been reached before they existed. Telling it again changes nothing.
public abstract class RetroActiveEventConfig : Asset
{
    public abstract void Activate();
}

public sealed class ReachLevelBrawlerEvent : RetroActiveEventConfig
{
    public CharacterSelectData? _characterSelectData;
    public DailyQuestManager.QuestEvent _eventType = DailyQuestManager.QuestEvent.REACH_LEVEL_TEYAN;

    public override void Activate()
    {
        if (_characterSelectData is { } brawler) GameEventManager.instance?.Publish(new(_eventType, brawler.data.currentLevel, replacement: true));
    }
}

public sealed class RetroActiveEventManager : Component
{
    public RetroActiveEventConfig[] _eventsConfig = [];

    protected override void Start()
    {
        foreach (var config in _eventsConfig) config.Activate();
    }
}
