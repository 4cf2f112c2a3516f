namespace Tolvane.Tutorial;

/// The condition states of one tutorial step.
public sealed class TutorialConditionCollection
{
    public ConditionState[] conditions = [];
}
