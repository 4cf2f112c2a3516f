namespace Tolvane.Engine.Interface;

public sealed class Button : Control, IClicked
{
    /// The authored listener. It survives RemoveAllListeners, and copies of the button get their own.
    public Action? onClick;

    /// Shows that something behind it has not been seen yet.
    public bool isNew;

    Action? added;

    public void AddListener(Action listener) => added += listener;
    public void RemoveListener(Action listener) => added -= listener;
    public void RemoveAllListeners() => added = null;

    /// As if tapped, also while it cannot be used.
    public void Click()
    {
        var byCode = added;
        onClick.Raise(this);
        byCode.Raise(this);
    }

    public void OnPointerClick(Pointer pointer)
    {
        if (IsInteractable) Click();
    }
}
