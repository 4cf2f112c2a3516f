namespace Tolvane.Engine.Outside;

/// The device's local clock: for dates, timers that run while the game is closed, and daily resets.
public interface IClock
{
    DateTime Now { get; }
}

public sealed class SystemClock : IClock
{
    public DateTime Now => DateTime.Now;
}

/// A clock that stands where it is put.
public sealed class SetClock(DateTime now) : IClock
{
    public DateTime Now { get; set; } = now;
}
