using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// Knows when there is something to say in its scene.
public sealed class DialogueManager : Component
{
    /// The first whose condition holds is held before the victory.
    public ConditionalDialogue[] stageEndDialogues = [];

    /// After the last word of a conversation.
    public event Action? OnDialogueEndEvent;

    public static DialogueManager? instance => App.Current.Single<DialogueManager>();

    protected override void Awake() => BecomeSingle<DialogueManager>();

    /// Answers whether anything is being said now. Without a box nothing can be, and nobody must wait for its end.
    public bool TryStageEndDialogues()
    {
        if (DialogueBox.instance == null) return false;
        foreach (var (dialogue, condition) in stageEndDialogues)
        {
            if (condition?.IsSatisfied() == false) continue;
            DialogueBox.Show(dialogue);
            return true;
        }
        return false;
    }

    internal void EndDialogue() => OnDialogueEndEvent?.Invoke();
}
