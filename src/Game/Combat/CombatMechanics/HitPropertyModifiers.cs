using Tolvane.Brawlers;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Progression.Stats;
using Tolvane.Roguelite;

namespace Tolvane.Combat.CombatMechanics;

/// The fighter's own numbers.
public sealed class CharacterHitPropertyModifier(Character character) : HitPropertyModifier
{
    const float CritBonus = 1.5f;

    protected override void Apply(HitProperties hit, AttackProperty? property)
    {
        hit.Attack += character.GetTotalAttack();
        hit.Power += hit.AttackHitValues.GetPowerDifficultyScaled();
        hit.DamageAmp += character.dmgAmp.Value;
        hit.CritRate += character.critRate.Value;
        hit.CritDmg += CritBonus;
        if (property == null) return;
        if (hit.AttackHitValues.attackType == AttackType.JUMP) hit.DamageAmp += property.Stats.GetStatValue(ComputationStat.JUMP_DMG_AMP);
        hit.AddDmg += (int)property.Stats.GetStatValue(ComputationStat.ALL_DMG_UP);
    }
}
