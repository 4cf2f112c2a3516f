using System.Numerics;
using System.Runtime.CompilerServices;
using Tolvane.Engine;

namespace Tolvane.Combat;

/// Somebody or something lost hit points.
public readonly record struct DamageSignal(HitBox Target, int Damage);

/// The value records of one hit.
public partial class HitBox
{
    /// What a landing blow carries.
    public struct HitProperties
    {
        public AttackType attackType;
        public Character.Damage damage;
        public bool hitsAirborne, hitsGrounded, canBeBlocked;

        /// `fixedDmg` replaces the result of the whole damage calculation.
        public bool hasFixedDmg;
        public int fixedDmg;
        public Character? sourceCharacter;
        public SceneNode? sourceTransform;
        public OnHitEffect? onHitEffect;
        public bool doFlinch, doKnockUp;

        public static HitProperties Init() => new()
        {
            attackType = AttackType.BASIC,
            damage = new() { damageAmp = 1 },
            hitsGrounded = true,
            canBeBlocked = true,
            doFlinch = true,
        };

        /// A move's hit with the source's plain damage, without any handler chain. It comes from `origin`.
        public static HitProperties Of(AttackHitValues move, Character? source, SceneNode origin)
        {
            var hit = Init();
            hit.attackType = move.attackType;
            if (source != null) hit.damage = source.GetDamage(move.GetPowerDifficultyScaled(), move.attackType);
            hit.hitsGrounded = move.hitsGrounded;
            hit.sourceCharacter = source;
            hit.sourceTransform = origin;
            hit.onHitEffect = move.onHitEffect;
            return hit;
        }
    }

    /// What one blow did.
    public struct HitResult
    {
        /// It could knock up. A lighter blow deals its damage without this.
        public bool isHit;
        public int damage;
        public bool isKill;
        public HitBox? target;
        public WeaknessTriangle.Element element;
    }

    /// The totals of one hit frame.
    public struct KillResult
    {
        public const int elementCounts = 4;

        ElementCounts elementKills;
        public int HitCount, DamageDealt;

        public void AddKill(WeaknessTriangle.Element element, int killCount) => elementKills[(int)element] += killCount;
        public readonly int GetCount(WeaknessTriangle.Element element) => elementKills[(int)element];

        // Not used by the game itself

        public int TotalKills;
    }

    [InlineArray(KillResult.elementCounts)]
    struct ElementCounts
    {
        int first;
    }

    /// The area and filters of a buffer query.
    public struct HitOption(
        AttackHitValues attackHitValues, Vector2 padding, Vector2 castOrigin, Character? exclude,
        bool includeBlocking, bool canHitUnhittable)
    {
        public AttackHitValues attackHitValues = attackHitValues;
        public Vector2 padding = padding;
        public Vector2 castOrigin = castOrigin;
        public Character? exclude = exclude;

        /// A second excluded character, such as the target of the hit that caused a splash.
        public Character? alsoExclude = null;
        public bool hitsAirborne = attackHitValues.hitsAirborne;
        public bool hitsGrounded = attackHitValues.hitsGrounded;
        public bool includeBlocking = includeBlocking;
        public bool canHitUnhittable = canHitUnhittable;
    }
}
