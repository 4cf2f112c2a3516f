using Tolvane.Engine;

namespace Tolvane.Menus;

/// A window that presents itself on the overworld when the `PopUpManager` gives it its turn.
public abstract class PopUpMenu : Component
{
    /// What the queue does when the pop-up cannot show at its turn.
    public enum WaitingType
    {
        /// Drops it.
        DONT_WAIT,

        /// Puts it back at the end.
        NON_OBSTRUCTIVE,

        /// Holds everything until it can.
        OBSTRUCTIVE,
    }

    public WaitingType waitingType;
    public Action? onClose;

    public virtual bool CanShow() => true;
    public abstract void Show();

    /// An override hides its window and then calls this.
    public virtual void Close() => onClose?.Invoke();
}
