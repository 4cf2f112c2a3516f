using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Stages;

namespace Tolvane.Combat.Skills;

/// Stops its node's clip during the battle pause. For things whose clip strikes: nobody can be hit meanwhile.
public sealed class HeldInPause : Component
{
    Component clip = null!;

    protected override void Awake() => clip = (Component?)Find<Animator>() ?? Get<ClipPlayer>();

    protected override void Update() => clip.Enabled = !BattlePause.IsOn;
}
