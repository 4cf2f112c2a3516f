namespace Tolvane.Roguelite;

/// The perks of the run have changed.
public readonly record struct UpdatePerkSignal;

/// A perk that works once, at the moment it is taken.
public readonly record struct ConsumablePerkSignal(Perk.PerkType Type, float Value, float EliteValue, bool IsElite);

public readonly record struct QuickBurstActivateSignal;

public readonly record struct DoubleUpPerkActivateSignal;

/// The player is offered a reward; the player has taken one.
public readonly record struct OnRewardSelectionSignal;

public readonly record struct OnRewardSelectionAcceptSignal;

/// The reward popup was closed.
public readonly record struct OnSpinRewardAcceptSignal;
