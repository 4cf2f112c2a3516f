using Tolvane.Engine.Input;

namespace Tolvane.Engine.Interface;

/// One line that the player types into.
public sealed class InputField : Control, IClicked
{
    public Text? text;

    /// Shown while it is empty.
    public Text? hint;
    public int mostLetters = 64;
    public bool isPassword;

    /// Narrows what may be typed.
    public Func<char, bool>? accepts;

    /// The authored listener.
    public Action<string>? onChange;

    [Authored] string content = "";

    public event Action<string>? Changed;

    /// Enter was pressed.
    public event Action<string>? Submitted;

    public bool HasFocus => App.Interface.Focus == this;

    public string Content
    {
        get => content;
        set
        {
            value ??= "";
            if (value.Length > mostLetters) value = value[..mostLetters];
            if (content == value) return;
            content = value;
            if (!IsAwake) return;
            Show();
            onChange.Raise(this, content);
            Changed.Raise(this, content);
        }
    }

    protected internal override void Awake() => Show();

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Leave();
    }

    public void OnPointerClick(Pointer pointer)
    {
        if (IsInteractable) Enter();
    }

    public void Enter()
    {
        App.Interface.Focus?.Leave();
        App.Interface.Focus = this;
        Show();
    }

    public void Leave()
    {
        if (!HasFocus) return;
        App.Interface.Focus = null;
        Show();
    }

    internal void ReadKeys(Inputs input)
    {
        // A held key repeats as letters do, and the backspace is one of them.
        for (var i = 0; i < input.Typed.Count; i++)
        {
            var letter = input.Typed[i];
            if (letter == '\b' && content.Length > 0) Content = content[..^1];
            else if (letter >= ' ' && letter != 127 && accepts?.Invoke(letter) != false) Content += letter;
        }
        if (input.WasPressed(Key.Enter))
        {
            Leave();
            Submitted.Raise(this, content);
        }
        else if (input.WasPressed(Key.Escape)) Leave();
    }

    void Show()
    {
        var caret = HasFocus ? "|" : "";
        if (text != null) text.Content = (isPassword ? new('•', content.Length) : content) + caret;
        if (hint != null) hint.Enabled = content.Length == 0 && !HasFocus;
    }
}
