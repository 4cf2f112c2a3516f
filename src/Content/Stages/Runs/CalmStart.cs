using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// Holds the enemies of the first room back for a moment, until the player has looked around.
sealed class CalmStart : Component
{
    /// By then the enemies are there, and none has moved yet.
    const float Arrival = 0.9f, Calm = 1.1f;

    protected override void Start() => StartRoutine(CalmDown());

    IEnumerator<Wait> CalmDown()
    {
        yield return Wait.Until(static () => BaseStage.Current != null);
        yield return Wait.Seconds(Arrival);
        var enemies = new List<EnemyController>();
        App.FindAll(enemies);
        foreach (var enemy in enemies) enemy.SetDecisionTimer(Calm);
    }
}
