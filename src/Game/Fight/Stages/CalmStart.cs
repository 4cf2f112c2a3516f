using Tolvane.Engine;
using Tolvane.Fight.Enemies;

namespace Tolvane.Fight.Stages;

/// <summary>Holds the enemies of the first room back for a moment, until the player has looked around.</summary>
public sealed class CalmStart : Component
{
    const float DecisionDelay = 1.1f;

    /// <summary>Delays every enemy's first decision. The signal comes when the first room is open, before any enemy has decided anything.</summary>
    protected override void Awake() => Subscribe<StageStartSignal>(_ =>
    {
        var enemies = new List<EnemyController>();
        App.FindAll(enemies);
        foreach (var enemy in enemies) enemy.SetDecisionTimer(DecisionDelay);
    });
}
