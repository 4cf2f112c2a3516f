using Tolvane.Combat.Buffs;
using Tolvane.Engine;
using Tolvane.Progression.Stats;

namespace Tolvane.Combat.CombatMechanics;

/// A critical hit adds life steal for the rest of the attack.
public sealed class LifeSiphonPostHitHandlerProvider : HandlerProvider<PostHitHandler>
{
    public Buff _perkBuff = null!;
    public float _lifeSteal;

    public override PostHitHandler GetHandler(Character character) => new Handler(_perkBuff, character, _lifeSteal);

    sealed class Handler(Buff perkBuff, Character character, float lifeSteal) : PostHitHandler
    {
        protected override void Apply(
            in HitBox.KillResult totals, in HitBox.HitProperties hit, AttackProperty property, object? attackSource)
        {
            if (hit.damage.isCrit && BuffService.GetBuffInstance(perkBuff.id, character) != null)
                property.Stats.AddStat(ComputationStat.HP_STEAL, lifeSteal);
        }
    }
}

/// Gives back a share of the damage dealt.
public sealed class LifeStealHitBoxHandlerProvider : HandlerProvider<PostHitHandler>
{
    public SceneNode? _vfx;

    public override PostHitHandler GetHandler(Character character) => new Handler(character, _vfx);

    sealed class Handler(Character character, SceneNode? vfx) : PostHitHandler
    {
        protected override void Apply(
            in HitBox.KillResult totals, in HitBox.HitProperties hit, AttackProperty property, object? attackSource)
        {
            var share = property.Stats.GetStatValue(ComputationStat.HP_STEAL);
            if (totals.HitCount == 0 || totals.DamageDealt <= 0 || share <= 0) return;
            character.hpVital.Add(MathF.Max(1, MathF.Ceiling(share * totals.DamageDealt)));
            vfx?.Copy(character.Node);
        }
    }
}

/// Reports the frame's totals to the brawler's action. A miss of the brawler's own attack resets its combo.
public sealed class PlayerPostHitHandlerProvider : HandlerProvider<PostHitHandler>
{
    public override PostHitHandler GetHandler(Character character) => new Handler(character);

    sealed class Handler(Character character) : PostHitHandler
    {
        protected override void Apply(
            in HitBox.KillResult totals, in HitBox.HitProperties hit, AttackProperty property, object? attackSource)
        {
            if (totals.HitCount > 0) character.action.OnHasHitEffect(totals, property.HitProperties!.AttackHitValues);
            else if (attackSource == character) character.action.BreakAttackCounter();
        }
    }
}
