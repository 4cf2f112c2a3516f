using Tolvane.Core.Helpers;
using Tolvane.Engine;

namespace Tolvane.Economy;

/// The clock of something that refills one point a period by the device's local time. Both dates are the earliest until it is set.
public sealed class RegenTimer
{
    /// The start of the running period.
    public DateTime LastRegenTime { get; private set; }
    public DateTime NextRegenTime { get; private set; }

    /// Negative when a point is overdue.
    public float SecondsLeft => (float)(NextRegenTime - Now).TotalSeconds;

    /// Whole seconds; negative after the clock was set back.
    public long ElapsedSeconds => (Now - LastRegenTime).Ticks / TimeSpan.TicksPerSecond;

    static DateTime Now => App.Current.Clock.Now;

    public void StartAt(DateTime time, float period)
    {
        LastRegenTime = time;
        NextRegenTime = Saturating.AddSeconds(time, period);
    }

    /// Moves the start on without losing the part of a period that has already passed.
    public void Advance(long seconds, float period) => StartAt(Saturating.AddSeconds(LastRegenTime, seconds), period);

    public int CountElapsedPeriods(float period) => Saturating.ToInt(Math.Max(0, ElapsedSeconds) / Math.Max(1, (long)period));

    public double SecondsUntilRefilled(int missingPoints, float period) =>
        (Saturating.AddSeconds(LastRegenTime, (double)missingPoints * period) - Now).TotalSeconds;

    /// The count after a gain. The limit stops the gain, but never takes away what is already above it.
    public static int Refill(int count, int gain, int maximum, bool hasLimit)
    {
        var sum = Saturating.Add(count, gain);
        return hasLimit ? Math.Clamp(sum, 0, Math.Max(count, maximum)) : sum;
    }
}
