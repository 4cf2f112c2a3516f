namespace Tolvane.Menus.Widgets;

/// Both setters report also when the value stays the same.
public sealed class ReactivatableButtonModel
{
    public enum State { INACTIVE, ACIVE }

    public string costText = "";
    public Action? onStateChange;
    public Action? onRemainingCdChange;

    public State state
    {
        get;
        set
        {
            field = value;
            onStateChange?.Invoke();
        }
    }

    public float remainingCdPercent
    {
        get;
        set
        {
            field = value;
            onRemainingCdChange?.Invoke();
        }
    }
}
