using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Content.Enemies;

/// Takes a smashed building's body away, so that whatever it dropped can be reached.
sealed class WalkableWreck : Component
{
    public BuildingAction action = null!;

    protected override void Update()
    {
        if (action.HitBox.canBeHit) return;
        Get<BoxCollider>().Enabled = false;
        Enabled = false;
    }
}
