namespace Tolvane.Fight.Roguelite;

/// <summary>Published when the player takes a card, and for each perk of a saved run when that run is continued.</summary>
public readonly record struct ActivatePerkSignal(int perkId, bool isElite, bool isGeneric, bool ignoreSave);

/// <summary>Published when the perks of the run have changed.</summary>
public readonly record struct UpdatePerkSignal;

/// <summary>Published when the player takes a perk that works only once, such as healing.</summary>
public readonly record struct ConsumablePerkSignal(Perk.ActivatedAttributePerks perkVal);

/// <summary>Published when the player is offered a reward.</summary>
public readonly record struct OnRewardSelectionSignal;

/// <summary>Published when the player has taken a reward.</summary>
public readonly record struct OnRewardSelectionAcceptSignal;

/// <summary>Published when the reward for a cleared section is a spin of the wheel.</summary>
public readonly record struct OnSpinRewardOpenSignal;

/// <summary>Published when the reward popup is closed, no matter which reward it has shown.</summary>
public readonly record struct OnSpinRewardAcceptSignal;

// Each signal is published when the player takes the perk with that name. To check later whether the player has a perk, call `PerkSystem.Has`.
public readonly record struct ChargePerkActivateSignal;
public readonly record struct DoubleUpPerkActivateSignal;
public readonly record struct QuickBurstActivateSignal;

// Nothing subscribes to the following signals yet.
public readonly record struct AgilityActivateSignal;
public readonly record struct AlacrityActivateSignal;
public readonly record struct BlitzPerkActivateSignal;
public readonly record struct BrawlerPerkActivateSignal;
public readonly record struct FeastActivateSignal;
public readonly record struct FinisherPerkActivateSignal;
public readonly record struct HealingBurstActivateSignal;
public readonly record struct HeavyImpactPerkActivateSignal;
public readonly record struct HyperSpeedActivateSignal;
public readonly record struct LuckyPunchPerkActivateSignal;
public readonly record struct MomentumActivateSignal;
public readonly record struct RecklessBrawlerPerkActivateSignal;
public readonly record struct RushPerkActivateSignal;
public readonly record struct ScavengerPerkActivateSignal;
public readonly record struct SpringLegsPerkActivateSignal;
public readonly record struct StackingPowerActivateSignal;
public readonly record struct StressPowerPerkActivateSignal;
public readonly record struct SwiftManeuverPerkActivateSignal;
public readonly record struct TacticalApproachPerkActivateSignal;
public readonly record struct VampireActivateSignal;

// Not used by the game itself

public readonly record struct ExplosiveBurstActivateSignal;
public readonly record struct FireFlyActivateSignal;
public readonly record struct ShieldBreakerActivateSignal;
