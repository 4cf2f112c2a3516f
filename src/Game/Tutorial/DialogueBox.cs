using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// What people say to each other.
public sealed class DialogueBox : Component
{
    public static DialogueBox? instance => App.Current.Single<DialogueBox>();

    public bool IsVisible { get; private set; }

    protected override void Awake() => BecomeSingle<DialogueBox>();
}
