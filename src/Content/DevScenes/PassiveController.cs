using Tolvane.Enemies;
using Tolvane.Engine.Physics;

namespace Tolvane.Content.DevScenes;

/// Decides nothing, but has control: cooldowns only run for an enemy that has.
sealed class PassiveController : EnemyController
{
    public override bool CanDecide() => false;
    public override void OnObstacleCollided(Contact contact) { }
}
