using Tolvane.Combat;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages;

/// Counts beaten enemies.
public sealed class KillCounter : Component
{
    public int killCount { get; private set; }

    protected override void Awake() => Subscribe<CharacterDeathEvent>(death =>
    {
        if (death.Character is Enemy) killCount++;
    });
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

/// Prints what fighters do, for those who tune the fight.
public sealed class ActionLogUI : Component
{
    public Text _text = null!;

    public void Log(string message)
    {
        var line = _text.Copy(_text.Node.Parent);
        line.Content = message;
        line.Node.IsActive = true;
    }
}
