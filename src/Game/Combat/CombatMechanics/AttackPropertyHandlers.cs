using Tolvane.Progression.Stats;
using Tolvane.Roguelite;

namespace Tolvane.Combat.CombatMechanics;

/// Copies the brawler's stats into each attack.
public sealed class PlayerStatPropertyProvider : HandlerProvider<AttackPropertyHandler>
{
    public override AttackPropertyHandler GetHandler(Character character) => new Handler(character.Find<PlayerStat>());

    sealed class Handler(PlayerStat? stats) : AttackPropertyHandler
    {
        protected override void Apply(AttackProperty property) =>
            property.Stats.AddStat(ComputationStat.HP_STEAL, stats?.Stats.GetStatValue(ComputationStat.HP_STEAL) ?? 0);
    }
}

/// Heals by a share of the damage while its perk is owned. Several add up.
public abstract class LifeStealPerkPropertyProvider : HandlerProvider<AttackPropertyHandler>
{
    public float _lifeSteal;

    protected abstract bool IsOwned(PerkSystem perks);

    public override AttackPropertyHandler GetHandler(Character character) => new Handler(this);

    sealed class Handler(LifeStealPerkPropertyProvider perk) : AttackPropertyHandler
    {
        protected override void Apply(AttackProperty property)
        {
            if (PerkSystem.instance is { } perks && perk.IsOwned(perks)) property.Stats.AddStat(ComputationStat.HP_STEAL, perk._lifeSteal);
        }
    }
}

public sealed class HealingBurstPerkAttackPropertyProvider : LifeStealPerkPropertyProvider
{
    protected override bool IsOwned(PerkSystem perks) => perks.HasHealingBurst;
}

public sealed class VampirePerkAttackPropertyProvider : LifeStealPerkPropertyProvider
{
    protected override bool IsOwned(PerkSystem perks) => perks.HasVampire;
}

public sealed class HeavyImpactPerkAttackPropertyProvider : HandlerProvider<AttackPropertyHandler>
{
    public float _maxHpPercent;

    public override AttackPropertyHandler GetHandler(Character character) => new Handler(character, _maxHpPercent);

    sealed class Handler(Character character, float maxHpPercent) : AttackPropertyHandler
    {
        protected override void Apply(AttackProperty property)
        {
            if (PerkSystem.instance is { HasHeavyImpact: true })
                property.Stats.AddStat(ComputationStat.ALL_DMG_UP, maxHpPercent * character.hpVital.total);
        }
    }
}

public sealed class RushPerkAttackPropertyProvider : HandlerProvider<AttackPropertyHandler>
{
    public int _jumpToAttackIndex;

    public override AttackPropertyHandler GetHandler(Character character) => new Handler(character.action, _jumpToAttackIndex);

    sealed class Handler(CharacterAction action, int jumpToAttackIndex) : AttackPropertyHandler
    {
        protected override void Apply(AttackProperty property)
        {
            if (PerkSystem.instance is { HasRush: true }) action.SetAttackCounter(jumpToAttackIndex);
        }
    }
}

/// Spends the whole combo on the jump attack.
public sealed class SpringLegsPerkAttackPropertyProvider : HandlerProvider<AttackPropertyHandler>
{
    public float _damageAmp;
    public int _perCombo;

    public override AttackPropertyHandler GetHandler(Character character) => new Handler(_damageAmp, _perCombo);

    sealed class Handler(float amp, int perCombo) : AttackPropertyHandler
    {
        protected override void Apply(AttackProperty property)
        {
            if (PerkSystem.instance is not { HasSpringLegs: true }) return;
            var combo = ComboManager.CurrentCombo;
            if (perCombo != 0) property.Stats.AddStat(ComputationStat.JUMP_DMG_AMP, amp * (combo / perCombo));
            ComboManager.ReduceCombo(combo);
        }
    }
}

public sealed class SwiftManeuverPerkAttackPropertyProvider : HandlerProvider<AttackPropertyHandler>
{
    public float _damageAmp, _perMovementSpeed;

    public override AttackPropertyHandler GetHandler(Character character) =>
        new Handler(character.Find<PlayerStat>(), _damageAmp, _perMovementSpeed);

    sealed class Handler(PlayerStat? stats, float damageAmp, float perMovementSpeed) : AttackPropertyHandler
    {
        protected override void Apply(AttackProperty property)
        {
            if (stats == null || PerkSystem.instance is not { HasSwiftManeuver: true }) return;
            property.Stats.AddStat(ComputationStat.JUMP_DMG_AMP,
                stats.Stats.GetStatValue(ComputationStat.M_SPEED) / perMovementSpeed * damageAmp);
        }
    }
}
