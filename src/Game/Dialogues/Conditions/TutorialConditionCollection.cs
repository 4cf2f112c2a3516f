namespace Tolvane.Dialogues;

/// <summary>The condition states of one tutorial step.</summary>
public sealed class TutorialConditionCollection
{
    public ConditionState[] conditions = [];
}
