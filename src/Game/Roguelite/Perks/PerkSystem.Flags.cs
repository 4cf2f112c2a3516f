using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Progression.Stats;

namespace Tolvane.Roguelite;

/// The brawler perks that are held.
public sealed partial class PerkSystem
{
    const float AgilitySeconds = 1;

    public bool hasAgility, hasAlacrity, hasBlitz, hasBrawler, hasCharge, hasFeast, hasFinisher, hasFirefly, hasHealingBurst;
    public bool hasHeavyImpact, hasHyperSpeed, hasLuckyPunch, hasMomentum, hasQuickBurst, hasRecklessBrawler, hasRush, hasScavenger;
    public bool hasShieldBreaker, hasSpringLegs, hasStackingPower, hasStressPower, hasSwiftManeuver, hasTacticalApproach, hasVampire;

    readonly PlayerCooldownHandler cooldowns = new();
    readonly Crowd crowd = new();
    int lastCrowd;

    /// The brawler that carries the perks' buffs.
    Player? holder;

    void SubscribeToBrawlerPerks()
    {
        Subscribe<AgilityActivateSignal>(_ => hasAgility = true);
        Subscribe<AlacrityActivateSignal>(_ => hasAlacrity = true);
        Subscribe<BlitzPerkActivateSignal>(_ => hasBlitz = true);
        Subscribe<ChargePerkActivateSignal>(_ => hasCharge = true);
        Subscribe<FeastActivateSignal>(_ => hasFeast = true);
        Subscribe<FinisherPerkActivateSignal>(_ => hasFinisher = true);
        Subscribe<FireFlyActivateSignal>(_ => hasFirefly = true);
        Subscribe<HealingBurstActivateSignal>(_ => hasHealingBurst = true);
        Subscribe<HeavyImpactPerkActivateSignal>(_ => hasHeavyImpact = true);
        Subscribe<LuckyPunchPerkActivateSignal>(_ => hasLuckyPunch = true);
        Subscribe<MomentumActivateSignal>(_ => hasMomentum = true);
        Subscribe<QuickBurstActivateSignal>(_ => hasQuickBurst = true);
        Subscribe<RecklessBrawlerPerkActivateSignal>(_ => hasRecklessBrawler = true);
        Subscribe<RushPerkActivateSignal>(_ => hasRush = true);
        Subscribe<ScavengerPerkActivateSignal>(_ => hasScavenger = true);
        Subscribe<ShieldBreakerActivateSignal>(_ => hasShieldBreaker = true);
        Subscribe<SpringLegsPerkActivateSignal>(_ => hasSpringLegs = true);
        Subscribe<StackingPowerActivateSignal>(_ => hasStackingPower = true);
        Subscribe<StressPowerPerkActivateSignal>(_ => hasStressPower = true);
        Subscribe<SwiftManeuverPerkActivateSignal>(_ => hasSwiftManeuver = true);
        Subscribe<TacticalApproachPerkActivateSignal>(_ => hasTacticalApproach = true);
        Subscribe<VampireActivateSignal>(_ => hasVampire = true);
        Subscribe<HyperSpeedActivateSignal>(_ => SetSpeedFlag(out hasHyperSpeed));
        Subscribe<BrawlerPerkActivateSignal>(_ => SetSpeedFlag(out hasBrawler));
        Subscribe<DodgeRollSignal>(signal => OnEscape(signal.Character));
        Subscribe<AirRecoverEvent>(signal => OnEscape(signal.character));
        Subscribe<GroundRecoverEvent>(signal => OnEscape(signal.character));
    }

    void SetSpeedFlag(out bool flag)
    {
        flag = true;
        RecalculateAttackSpeed();
    }

    void RecalculateAttackSpeed() => Publish(new PlayerStatCalculationSignal(ComputationStat.ATTACK_SPEED));

    void OnEscape(Character character)
    {
        if (hasAgility && character is Player) cooldowns.ReduceCooldown(AgilitySeconds);
    }

    /// Cards are taken in an empty street, so the Brawler perk has to be looked at again when enemies come and go.
    void WatchCrowd()
    {
        var count = hasBrawler ? crowd.Count() : 0;
        if (count == lastCrowd) return;
        lastCrowd = count;
        RecalculateAttackSpeed();
    }

    void FollowBrawlerInPlay()
    {
        if (PlayerCharacterContainer.currentPlayer is not { } player || player == holder) return;
        if (holder is { } former)
            foreach (var perk in stack.CurrentGenericPerks) perk.HandOver(former, player);
        holder = player;
    }
}
