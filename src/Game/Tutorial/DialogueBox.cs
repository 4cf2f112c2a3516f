using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// Shows a chain of dialogue lines.
public sealed class DialogueBox : Component
{
    public static DialogueBox? instance => App.Current.Single<DialogueBox>();

    public Dialogue? currentDialogue { get; private set; }
    public bool IsVisible => currentDialogue != null;

    protected override void Awake() => BecomeSingle<DialogueBox>();

    public static void Show(Dialogue dialogue)
    {
        if (instance is { } box) box.currentDialogue = dialogue;
        else App.Current.Log.Error("No Dialogue box");
    }

    /// Advances to the next line.
    public void OnClick()
    {
        if (currentDialogue == null) return;
        currentDialogue = currentDialogue.nextDialogue;
        if (currentDialogue == null) DialogueManager.instance?.EndDialogue();
    }
}
