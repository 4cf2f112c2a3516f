namespace Tolvane.Engine.Outside;

/// The device's local clock: for dates, timers that run while the game is closed, and daily resets.
public interface IClock
{
    DateTime Now { get; }
}

/// The shift moves it ahead or back, to try out what the next day brings.
public sealed class SystemClock(TimeSpan shift = default) : IClock
{
    public DateTime Now => DateTime.Now + shift;
}

/// A clock that stands where it is put.
public sealed class SetClock(DateTime now) : IClock
{
    public DateTime Now { get; set; } = now;
}
