using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Effects;
using Tolvane.Stages;

namespace Tolvane.Combat.Skills;

/// Stops its node's clip or effect during the battle pause. For things that strike, since nobody can be hit meanwhile, and for their signs.
public sealed class HeldInPause : Component
{
    Component clip = null!;

    protected override void Awake() => clip = Find<Animator>() ?? (Component?)Find<ClipPlayer>() ?? Get<EffectRenderer>();

    protected override void Update()
    {
        if (clip is not EffectRenderer effect) clip.Enabled = !BattlePause.IsOn;
        else if (BattlePause.IsOn) effect.Postpone(Time.Delta);
    }
}
