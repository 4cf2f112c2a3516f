using Tolvane.Combat;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages;

/// Counts beaten enemies.
public sealed class KillCounter : Component
{
    public static KillCounter? instance => App.Current.Single<KillCounter>();

    public int killCount { get; private set; }

    protected override void Awake()
    {
        BecomeSingle<KillCounter>();
        Subscribe<CharacterDeathEvent>(death =>
        {
            if (death.Character is Enemy) killCount++;
        });
    }
}

/// Shows how many have fallen; in an arena without end only those that make it harder.
public sealed class EnemyKillUI : Component
{
    public CountingText _text = null!;

    int shown;

    protected override void Update()
    {
        var count = EndlessSpawner.instance?.killCount ?? KillCounter.instance?.killCount ?? 0;
        if (count == shown) return;
        shown = count;
        _text.CountTo(count);
    }
}

/// The gold picked up so far.
public sealed class GoldLootUI : Component
{
    public CountingText _text = null!;

    int shown;

    protected override void Update()
    {
        if (Stage.instance is not { } stage || stage.coins == shown) return;
        shown = stage.coins;
        _text.CountTo(shown);
    }
}

/// Praises what went by too fast to be noticed, line by line.
public sealed class ActionLogUI : Component
{
    public Text _text = null!;

    public void Log(string term)
    {
        var line = _text.Copy(_text.Node.Parent);
        line.Term = term;
        line.Node.IsActive = true;
    }
}

/// Writes down each time the brawler saved itself out of a fall.
public sealed class RecoverLogger : Component
{
    public ActionLogUI _actionLog = null!;

    protected override void Awake()
    {
        Subscribe<AirRecoverEvent>(_ => _actionLog.Log("AIR RECOVER"));
        Subscribe<GroundRecoverEvent>(_ => _actionLog.Log("GROUND RECOVER"));
    }
}
