using Tolvane.Engine;

namespace Tolvane.Combat;

/// An effect that waits, switched off, at the place where it will be needed again and again.
public sealed class ParticleEffect : Component
{
    /// From its beginning, also while it still plays.
    public void Play()
    {
        Node.IsActive = false;
        Node.IsActive = true;
    }
}
