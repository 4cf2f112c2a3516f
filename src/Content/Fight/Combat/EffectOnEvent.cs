using Tolvane.Engine;
using Tolvane.Fight.Combat;

namespace Tolvane.Content.Fight.Combat;

/// <summary>Shows an effect at its node when an event of a clip or of another component calls `Show`.</summary>
sealed class EffectOnEvent : Component
{
    public OnHitEffect effect;

    public void Show() => effect.Instantiate(Node.WorldPosition, isFlipped: false);

    public void DestroyObject() => Node.Destroy();
}
