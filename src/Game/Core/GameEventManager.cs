using Tolvane.Engine;
using Tolvane.Quests;

namespace Tolvane.Core;

/// Progress that quests count: added up, or at least this much.
public readonly record struct GameEvent(DailyQuestManager.QuestEvent questEvent, int value, bool replacement);

/// Hands progress to whoever counts it.
public sealed class GameEventManager : Component
{
    public static GameEventManager? instance => App.Current.Single<GameEventManager>();

    protected override void Awake() => BecomePersistentSingle<GameEventManager>();

    public void Publish(GameEvent gameEvent) { }
    public void OnCharacterDeath(Combat.Character character) { }
}
