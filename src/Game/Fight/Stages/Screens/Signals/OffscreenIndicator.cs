namespace Tolvane.Fight.Stages.Screens;

/// <summary>Points at an enemy or a hazard outside the view.</summary>
public class OffscreenIndicator : StageSignal;
