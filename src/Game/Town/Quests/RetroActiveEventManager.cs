using Tolvane.Engine;

namespace Tolvane.Town.Quests;

/// <summary>
/// Publishes the stored progress of the player again, so that newly added quests count it too. Publishing it several times changes nothing.
/// </summary>
public sealed class RetroActiveEventManager : Component
{
    public RetroActiveEventConfig[] _eventsConfig = [];

    protected override void Start()
    {
        foreach (var config in _eventsConfig) config.Activate();
    }
}
