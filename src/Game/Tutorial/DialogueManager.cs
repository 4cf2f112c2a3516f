using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// Starts its scene's dialogues.
public sealed class DialogueManager : Component
{
    /// The first whose condition holds plays before the victory screen.
    public ConditionalDialogue[] stageEndDialogues = [];

    /// After the last word of a conversation.
    public event Action? OnDialogueEndEvent;

    public static DialogueManager? instance => App.Current.Single<DialogueManager>();

    protected override void Awake() => BecomeSingle<DialogueManager>();

    /// Returns whether a dialogue started. Without a dialogue box none does, so the stage does not wait for one.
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
