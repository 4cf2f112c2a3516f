using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// One thing that somebody says, and what is said after it.
public sealed class Dialogue : Component
{
    /// Both are terms.
    public string speakerName = "", term = "";
    public Dialogue? nextDialogue;
}

/// A conversation that is held only if its condition, where it has one, holds.
public sealed record ConditionalDialogue(Dialogue dialogue, ConditionState? condition = null);
