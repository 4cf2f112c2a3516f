using Tolvane.Roguelite;

namespace Tolvane.Stages;

/// The stage stands and its fight begins.
public readonly record struct StageStartSignal;

/// A section of it begins.
public readonly record struct StageSectionStartSignal;

/// A section of a run is done, and its reward is due before the way on opens.
public readonly record struct OnSectionCompleteSignal(int sectionIndex, RogueliteSectionClearRewardType clearRewardType);

/// The reward was taken: the way on may open.
public readonly record struct TriggerTransitionerSignal;

/// Something covers the battle, such as an ad. Only some things leave the pause panel open behind them.
public readonly record struct PauseGameSignal(bool WithPauseUI, object? Sender = null);

public readonly record struct ResumeGameSignal;
