namespace Tolvane.Engine.Outside;

/// The device's local clock: for dates, timers that run while the game is closed, and daily resets.
public interface IClock
{
    DateTime Now { get; }
}

/// The shift moves it ahead or back, to try out what the next day brings.
/// It never goes back while the game runs, not even if the device's clock is set right: all countdowns would wait for the wrong date.
public sealed class SystemClock(TimeSpan shift = default, Func<DateTime>? device = null) : IClock
{
    readonly Func<DateTime> device = device ?? (static () => DateTime.Now);
    readonly Lock access = new();
    TimeSpan lead = shift;
    DateTime latest;

    public DateTime Now
    {
        get
        {
            lock (access)
            {
                var now = device() + lead;
                if (now < latest) lead += latest - now;
                else latest = now;
                return latest;
            }
        }
    }
}

/// A clock that stands where it is put.
public sealed class SetClock(DateTime now) : IClock
{
    public DateTime Now { get; set; } = now;
}
