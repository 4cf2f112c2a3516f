using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Combat;

public sealed class Paperdoll : Component
{
    public Picture[] sprites = [];
}

public class ThrownObject : Component
{
    public float throwDistance;
    public void SetFlipScale() { }

    public static bool TryThrow(SceneNode what, Vector2 direction, bool applyPerspectiveDirection, Character thrower, HitBox exempted, [NotNullWhen(true)] out ThrownObject? thrown)
    {
        thrown = null;
        return false;
    }
}

public class ParticleEffect : Component
{
    public void Play() { }
}

public class FloatingIcon : Component
{
    public static void ShowIcon(Buffs.Buff buff, Vector2 position, SceneNode parent) { }
}
