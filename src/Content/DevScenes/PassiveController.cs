using Tolvane.Engine.Physics;
using Tolvane.Fight.Enemies;

namespace Tolvane.Content.DevScenes;

/// <summary>Controls an enemy that does nothing by itself. Without a controller, the enemy's cooldowns would not run.</summary>
sealed class PassiveController : EnemyController
{
    public override bool CanDecide() => false;
    public override void OnObstacleCollided(Contact contact) { }
}
