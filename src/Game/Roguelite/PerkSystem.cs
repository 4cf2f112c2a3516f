using Tolvane.Engine;

namespace Tolvane.Roguelite;

/// The perks of the present run. Without a run there is none, and every question about perks answers no.
public sealed class PerkSystem : Component
{
    public float enemyHpModifier;
    public bool hasAlacrity, hasBlitz, hasCharge, hasFeast, hasFinisher, hasHealingBurst, hasHeavyImpact, hasLuckyPunch, hasMomentum;
    public bool hasRecklessBrawler, hasRush, hasScavenger, hasSpringLegs, hasStackingPower, hasStressPower, hasSwiftManeuver;
    public bool hasTacticalApproach, hasVampire;

    public static PerkSystem? instance => App.Current.Single<PerkSystem>();

    protected override void Awake() => BecomeSingle<PerkSystem>();
}
