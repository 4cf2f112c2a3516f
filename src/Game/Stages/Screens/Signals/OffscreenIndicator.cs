namespace Tolvane.Stages.Screens;

/// Points at an enemy or a hazard outside the view.
public class OffscreenIndicator : StageSignal;
