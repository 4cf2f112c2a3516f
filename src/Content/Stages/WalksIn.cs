using Tolvane.Combat;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// Leads somebody from outside into the street before he decides anything: whoever shoots from afar would stay out there.
sealed class WalksIn : Component
{
    /// From the end of the street to where he is on his own.
    const float Inside = 1.2f;

    const float NextThought = 0.2f;

    protected override void Update()
    {
        if (BattlePause.IsOn) return;
        var enemy = Get<Enemy>();
        var place = Node.WorldPosition;
        var street = AreaBounds.GetActiveAreaBounds()!.GetBounds();
        var goal = place with { X = Math.Clamp(place.X, street.Min.X + Inside, street.Max.X - Inside) };
        if (goal == place || enemy.movement is FlyingEnemyMovement)
        {
            Enabled = false;
            return;
        }
        enemy.GetController()?.SetDecisionTimer(NextThought);
        if (enemy.movement.targetMovementDestination == null)
            enemy.movement.SetTargetMovementDestination(goal, MovementState.RUNNING, startOnIdle: false, autoIdle: true);
    }
}
