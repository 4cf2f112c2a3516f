using Tolvane.Combat;
using Tolvane.Engine;

namespace Tolvane.Content.Combat;

/// Shows an effect at its node, for an authored event or a clip to call.
sealed class EffectOnEvent : Component
{
    public OnHitEffect effect = null!;

    public void Show() => effect.Instantiate(Node.WorldPosition, isFlipped: false);

    public void DestroyObject() => Node.Destroy();
}
