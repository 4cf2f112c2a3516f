using System.Globalization;
using Tolvane.Combat;
using Tolvane.Core.GameEventSystem;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages.Screens;

/// Shows the endless spawner's kill count.
public sealed class EndlessKillCountDisplay : Component
{
    /// The spawner counts a kill only once the enemy is gone.
    const float RefreshDelay = 1;

    public Text textKillCount = null!;

    protected override void Start() => GameEventManager.RegisterDeathEvent(OnDeath);

    void OnDeath(Character character)
    {
        Refresh();
        Call(Refresh, RefreshDelay);
    }

    void Refresh()
    {
        if (EndlessSpawner.instance is { } spawner) textKillCount.Content = spawner.killCount.ToString(CultureInfo.InvariantCulture);
    }
}
