using Tolvane.Engine;

namespace Tolvane.Economy;

/// The dates that a player waits for or from were taken from the device's clock, which may have been ahead at that time.
/// Nobody waits longer than one full period: a date that lies further ahead counts as stored now.
public static class StoredWait
{
    /// The period is that of an end, and nothing for a start, which never lies ahead.
    /// True if the date was changed. The caller then stores it, since it would otherwise move on with the clock.
    public static bool Shorten(ref long ticks, TimeSpan period = default)
    {
        var latest = Math.Min(App.Current.Clock.Now.Ticks, DateTime.MaxValue.Ticks - period.Ticks) + period.Ticks;
        if (ticks <= latest) return false;
        ticks = latest;
        return true;
    }

    public static bool Shorten(ref DateTime date, TimeSpan period = default)
    {
        var ticks = date.Ticks;
        if (!Shorten(ref ticks, period)) return false;
        date = new(ticks);
        return true;
    }
}
