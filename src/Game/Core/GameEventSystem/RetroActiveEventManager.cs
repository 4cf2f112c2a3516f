using Tolvane.Engine;

namespace Tolvane.Core.GameEventSystem;

/// Tells quests what had been reached before they existed. Telling it again changes nothing.
public sealed class RetroActiveEventManager : Component
{
    public RetroActiveEventConfig[] _eventsConfig = [];

    protected override void Start()
    {
        foreach (var config in _eventsConfig) config.Activate();
    }
}
