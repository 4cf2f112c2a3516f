using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Progression.Stats;

namespace Tolvane.Roguelite;

/// The brawler perks that are held.
public sealed partial class PerkSystem
{
    public bool HasAgility { get; set; }
    public bool HasAlacrity { get; set; }
    public bool HasBlitz { get; set; }
    public bool HasBrawler { get; set; }
    public bool HasCharge { get; set; }
    public bool HasFeast { get; set; }
    public bool HasFinisher { get; set; }
    public bool HasFirefly { get; set; }
    public bool HasHealingBurst { get; set; }
    public bool HasHeavyImpact { get; set; }
    public bool HasHyperSpeed { get; set; }
    public bool HasLuckyPunch { get; set; }
    public bool HasMomentum { get; set; }
    public bool HasQuickBurst { get; set; }
    public bool HasRecklessBrawler { get; set; }
    public bool HasRush { get; set; }
    public bool HasScavenger { get; set; }
    public bool HasShieldBreaker { get; set; }
    public bool HasSpringLegs { get; set; }
    public bool HasStackingPower { get; set; }
    public bool HasStressPower { get; set; }
    public bool HasSwiftManeuver { get; set; }
    public bool HasTacticalApproach { get; set; }
    public bool HasVampire { get; set; }

    /// Of the whole team, since Stacking Power was taken.
    public int StackingPowerKills { get; private set; }

    readonly PlayerCooldownHandler cooldowns = new();
    readonly Crowd crowd = new();
    int lastCrowd;

    /// The brawler that carries the perks' buffs.
    Player? holder;

    void SubscribeToBrawlerPerks()
    {
        Subscribe<AgilityActivateSignal>(_ => HasAgility = true);
        Subscribe<AlacrityActivateSignal>(_ => HasAlacrity = true);
        Subscribe<BlitzPerkActivateSignal>(_ => HasBlitz = true);
        Subscribe<ChargePerkActivateSignal>(_ => HasCharge = true);
        Subscribe<FeastActivateSignal>(_ => HasFeast = true);
        Subscribe<FinisherPerkActivateSignal>(_ => HasFinisher = true);
        Subscribe<FireFlyActivateSignal>(_ => HasFirefly = true);
        Subscribe<HealingBurstActivateSignal>(_ => HasHealingBurst = true);
        Subscribe<HeavyImpactPerkActivateSignal>(_ => HasHeavyImpact = true);
        Subscribe<LuckyPunchPerkActivateSignal>(_ => HasLuckyPunch = true);
        Subscribe<MomentumActivateSignal>(_ => HasMomentum = true);
        Subscribe<QuickBurstActivateSignal>(_ => HasQuickBurst = true);
        Subscribe<RecklessBrawlerPerkActivateSignal>(_ => HasRecklessBrawler = true);
        Subscribe<RushPerkActivateSignal>(_ => HasRush = true);
        Subscribe<ScavengerPerkActivateSignal>(_ => HasScavenger = true);
        Subscribe<ShieldBreakerActivateSignal>(_ => HasShieldBreaker = true);
        Subscribe<SpringLegsPerkActivateSignal>(_ => HasSpringLegs = true);
        Subscribe<StackingPowerActivateSignal>(_ => HasStackingPower = true);
        Subscribe<StressPowerPerkActivateSignal>(_ => HasStressPower = true);
        Subscribe<SwiftManeuverPerkActivateSignal>(_ => HasSwiftManeuver = true);
        Subscribe<TacticalApproachPerkActivateSignal>(_ => HasTacticalApproach = true);
        Subscribe<VampireActivateSignal>(_ => HasVampire = true);
        Subscribe<HyperSpeedActivateSignal>(_ =>
        {
            HasHyperSpeed = true;
            RecalculateAttackSpeed();
        });
        Subscribe<BrawlerPerkActivateSignal>(_ =>
        {
            HasBrawler = true;
            RecalculateAttackSpeed();
        });
        Subscribe<StackingPowerStackSignal>(signal => StackingPowerKills += signal.KillCount);
        Subscribe<DodgeRollSignal>(signal => OnEscape(signal.Character));
        Subscribe<AirRecoverEvent>(signal => OnEscape(signal.character));
        Subscribe<GroundRecoverEvent>(signal => OnEscape(signal.character));
    }

    void RecalculateAttackSpeed() => Publish(new PlayerStatCalculationSignal(ComputationStat.ATTACK_SPEED));

    void OnEscape(Character character)
    {
        if (HasAgility && character is Player) cooldowns.ReduceCooldown(PerkValues.AgilitySeconds);
    }

    /// Cards are taken in an empty street, so the Brawler perk has to be looked at again when enemies come and go.
    void WatchCrowd()
    {
        var count = HasBrawler ? crowd.Count() : 0;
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
