using Tolvane.Roguelite;

namespace Tolvane.Stages;

/// The stage has finished starting.
public readonly record struct StageStartSignal;

/// A section of it begins.
public readonly record struct StageSectionStartSignal;

/// A section of a run is done, and its reward is due before the way on opens.
public readonly record struct OnSectionCompleteSignal(int sectionIndex, RogueliteSectionClearRewardType clearRewardType);

/// The reward was taken, so the exit may open.
public readonly record struct TriggerTransitionerSignal;

/// Pauses the battle, for example under an ad, with or without the pause panel.
public readonly record struct PauseGameSignal(bool WithPauseUI, object? Sender = null);

public readonly record struct ResumeGameSignal;
