using Tolvane.Engine;
using Tolvane.Stages.Screens;

namespace Tolvane.Roguelite;

/// The perks of the present run. Without a run there is none, and every question about perks answers no.
public sealed class PerkSystem : Component
{
    public float enemyHpModifier, enemyAtkModifier;
    public bool hasAlacrity, hasBlitz, hasCharge, hasFeast, hasFinisher, hasHealingBurst, hasHeavyImpact, hasLuckyPunch, hasMomentum;
    public bool hasRecklessBrawler, hasRush, hasScavenger, hasSpringLegs, hasStackingPower, hasStressPower, hasSwiftManeuver;
    public bool hasTacticalApproach, hasVampire;

    public static PerkSystem? instance => App.Current.Single<PerkSystem>();

    readonly float[] sums = new float[Enum.GetValues<Perk.PerkType>().Length];

    /// As a fraction.
    public float GetAttributeValueDecimal(Perk.PerkType type) => sums[(int)type] / 100;

    protected override void Awake() => BecomeSingle<PerkSystem>();
}

/// Builds a run's stage from parts.
public sealed class RogueliteStageLoader : Component;

/// Shortens the waits of the battle screen's jump and charge buttons.
public sealed class PlayerCooldownHandler
{
    public void ReduceCooldown(float seconds)
    {
        BattleScreenMenu.instance?.jumpAttackButton?.ReduceCooldown(seconds);
        BattleScreenMenu.instance?.chargeButton?.ReduceCooldown(seconds);
    }
}

public sealed class PlayerJumpCooldownHandler
{
    public void RemoveCooldown() => BattleScreenMenu.instance?.jumpAttackButton?.ReduceCooldown(float.MaxValue);
}
