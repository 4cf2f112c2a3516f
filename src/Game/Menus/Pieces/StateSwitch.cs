using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus;

/// What is blocked has another reason than its price.
public enum PieceState { Normal, Chosen, New, Ready, Locked, TooDear, Blocked, SoldOut, Taken, Empty, Waiting, Offline }

/// The state of a button, row, card or cell. It changes the look only: a locked or too dear button still clicks, for its toast.
public abstract class StateSwitch : Component
{
    [Authored] PieceState state;

    /// The time of `WaitUntil` is up; the presenter says which state follows.
    public event Action? WaitEnded;

    public PieceState State { get => state; set => Set(value); }

    /// Presses are answered with a refusal.
    public bool IsRefusing => state is PieceState.Locked or PieceState.TooDear or PieceState.Blocked;

    /// For a price, or a count of what is needed: red while the player has too little.
    public void Allow(bool canPay) => Allow(canPay, canPay);

    /// For a button with a price, which is red only when it cannot be paid.
    public void Allow(bool isAllowed, bool canPay) =>
        State = isAllowed ? PieceState.Normal : canPay ? PieceState.Blocked : PieceState.TooDear;

    /// The note stands in place of the label: the condition of a lock, the reason for being offline. It is a term.
    public void Set(PieceState next, string note = "", params object[] arguments)
    {
        if (next == state && note.Length == 0 && !HasNote) return;
        state = next;
        Show(note, arguments);
    }

    /// The remaining time stands in place of the label.
    public void WaitUntil(DateTime end)
    {
        state = PieceState.Waiting;
        ShowCountdown(end);
    }

    protected void EndWait() => WaitEnded.Raise(this);

    protected abstract bool HasNote { get; }
    protected abstract void Show(string note, object[] arguments);
    protected abstract void ShowCountdown(DateTime end);
}
