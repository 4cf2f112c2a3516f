using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// One line of dialogue, linked to the next.
public sealed class Dialogue : Component
{
    /// Both are terms.
    public string speakerName = "", term = "";
    public Dialogue? nextDialogue;
}

/// A dialogue that plays only while its optional condition holds.
public sealed record ConditionalDialogue(Dialogue dialogue, ConditionState? condition = null);
