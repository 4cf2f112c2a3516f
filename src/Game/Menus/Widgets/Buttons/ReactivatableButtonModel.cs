using Tolvane.Core;

namespace Tolvane.Menus.Widgets;

/// Both setters report also when the value stays the same.
public sealed class ReactivatableButtonModel
{
    public enum State { INACTIVE, ACIVE }

    public string costText = "";
    public Action? onStateChange;
    public Action? onRemainingCdChange;

    public State state { get; set => Observed.Set(ref field, value, onStateChange); }
    public float remainingCdPercent { get; set => Observed.Set(ref field, value, onRemainingCdChange); }
}
