using Tolvane.Brawlers;
using Tolvane.Progression.Stats;
using Tolvane.Roguelite;

namespace Tolvane.Combat.CombatMechanics;

/// The modifiers of every brawler attack: its own stats, then its pets', then the run's attribute perks.
public sealed class PlayerDefaultModifiers : HandlerProvider<HitPropertyModifier>
{
    public override HitPropertyModifier GetHandler(Character character)
    {
        var pets = (character as Player)?.PetStats ?? new();
        return new CharacterHitPropertyModifier(character)
            .SetNext(new PetHitPropertyModifier(pets))
            .SetNext(new PetCritHitPropertyModifier(pets))
            .SetNext(new PerkDamageAmpHitPropertyModifier())
            .SetNext(new PerkCritHitPropertyModifier());
    }
}

/// The fighter's own stats; the only modifier that enemies have.
public sealed class CharacterHitPropertyModifier(Character character) : HitPropertyModifier
{
    const float CritBonus = 1.5f;

    protected override void Apply(HitProperties hit, AttackProperty? property)
    {
        hit.Attack += character.GetTotalAttack();
        hit.Power += hit.AttackHitValues.GetPowerDifficultyScaled();
        hit.DamageAmp += character.dmgAmp.floatVal;
        hit.CritRate += character.critRate.floatVal;
        hit.CritDmg += CritBonus;
        if (property == null) return;
        if (hit.AttackHitValues.attackType == AttackType.JUMP) hit.DamageAmp += property.Stats.GetStatValue(ComputationStat.JUMP_DMG_AMP);
        hit.AddDmg += (int)property.Stats.GetStatValue(ComputationStat.ALL_DMG_UP);
    }
}

/// Pets give their amplification in percent.
public sealed class PetHitPropertyModifier(StatCollection petStats) : HitPropertyModifier
{
    protected override void Apply(HitProperties hit, AttackProperty? property)
    {
        hit.DamageAmp += petStats.Amplification(hit.AttackHitValues.attackType) / 100;
        hit.AddDmg += (int)petStats.GetStatValue(ComputationStat.ALL_DMG_UP);
    }
}

/// Pets give their critical rates as fractions.
public sealed class PetCritHitPropertyModifier(StatCollection petStats) : HitPropertyModifier
{
    protected override void Apply(HitProperties hit, AttackProperty? property)
    {
        hit.CritRate += petStats.CritRate(hit.AttackHitValues.attackType);
        hit.CritDmg += petStats.GetStatValue(ComputationStat.CRIT_DMG);
    }
}

public sealed class PerkDamageAmpHitPropertyModifier : HitPropertyModifier
{
    protected override void Apply(HitProperties hit, AttackProperty? property)
    {
        if (PerkSystem.instance is not { } perks) return;
        hit.DamageAmp += hit.AttackHitValues.attackType switch
        {
            AttackType.BASIC => perks.GetAttributeValueDecimal(Perk.PerkType.BASIC_ATK),
            AttackType.JUMP => perks.GetAttributeValueDecimal(Perk.PerkType.JUMP_ATK),
            AttackType.CHARGE => perks.GetAttributeValueDecimal(Perk.PerkType.CHARGE_ATK),
            _ => 0,
        };
    }
}

public sealed class PerkCritHitPropertyModifier : HitPropertyModifier
{
    protected override void Apply(HitProperties hit, AttackProperty? property)
    {
        if (PerkSystem.instance is not { } perks) return;
        hit.CritRate += perks.GetAttributeValueDecimal(Perk.PerkType.CRIT_CHNC);
        hit.CritDmg += perks.GetAttributeValueDecimal(Perk.PerkType.CRIT_DMG);
    }
}
