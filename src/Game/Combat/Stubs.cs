using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Combat;

public interface IBurnable
{
    bool IsBurning();
    void Burn(BurnDamage burnDamage);
}

public readonly record struct BurnDamage(Character source, AttackHitValues attackHitValues, float duration, float interval);

public class Burnable : Component
{
    public bool IsBurning => false;
    public static Burnable? GetBurnableObject(HitBox hitBox) => null;
    public virtual void Burn(BurnDamage burnDamage) { }
}

public abstract class CharacterBuff : Component
{
    public int id;
    public void StartBuff(Character user) { }
    public void EndBuff() { }
    public void ResetDuration() { }
}

public sealed class Paperdoll : Component
{
    public Picture[] sprites = [];
}

public class OnHitEffect : Component
{
    public OnHitEffect? Instantiate(Vector2 position, bool isFlipped) => null;
}

public enum DamageTextType { NORMAL, EFFECTIVE, WEAK, CRITICAL, PLAYER, HP_HEAL }

public class DamageText : Component
{
    public static void ShowDamage(int damage, DamageTextType type, Vector2 position) { }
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
