using Tolvane.Engine;
using Tolvane.Engine.Storage;

namespace Tolvane.Economy;

/// Dates that a player waits for, or has something from, were taken from the device's clock, which may be wrong for some starts of the game.
/// Nobody waits longer than one full period: a date that lies further ahead counts as stored now.
public static class StoredWait
{
    const string ReplacedKey = "REPLACED_DATE_";

    /// After so long a clock is taken for right, and a date that it still has not reached for wrong.
    static readonly TimeSpan Trust = TimeSpan.FromDays(7);

    static Preferences Prefs => App.Current.Preferences;

    /// Now, or the latest start that still lies ahead, since the clock may be behind then.
    public static DateTime LatestKnown => new(Prefs.Entries.Keys.Where(static key => key.StartsWith(ReplacedKey, StringComparison.Ordinal)).ToArray()
        .Select(static key => Prefs.GetRecord<ReplacedDate>(key) is { } other ? other.date - other.period : 0)
        .Append(App.Current.Clock.Now.Ticks).Max());

    /// The period is that of an end, and nothing for a start, which never lies ahead.
    /// True if the date was changed. The caller then stores it, since it would otherwise move on with the clock.
    public static bool Shorten(ref long ticks, TimeSpan period = default)
    {
        var latest = LatestEnd(period);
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

    /// For a date with whose period the player loses something, such as an offer or unclaimed quests. If it was right and the clock is
    /// behind, it comes back once the clock is right again. The name must stay, since the replaced date is stored under it.
    public static bool ShortenForNow(string name, ref long ticks, TimeSpan period = default)
    {
        var key = ReplacedKey + name;
        var replaced = Prefs.GetRecord<ReplacedDate>(key);
        // The feature has stored another date since.
        if (replaced != null && replaced.substitute != ticks) replaced = null;
        var original = replaced?.date ?? ticks;
        var latest = LatestEnd(period);
        if (original <= latest)
        {
            Prefs.Delete(key);
            ticks = replaced is { isNew: true } ? latest : original;
            return replaced != null;
        }
        if (!Shorten(ref ticks, period))
        {
            if (latest - ticks > Trust.Ticks) Prefs.Delete(key);
            return false;
        }
        Prefs.SetRecord(key, new ReplacedDate { date = original, substitute = ticks, period = period.Ticks });
        return true;
    }

    public static bool ShortenForNow(string name, ref DateTime date, TimeSpan period = default)
    {
        var ticks = date.Ticks;
        if (!ShortenForNow(name, ref ticks, period)) return false;
        date = new(ticks);
        return true;
    }

    /// The start of something of that name, which is now. If the clock may be behind, it begins again once the clock is right.
    public static long Begin(string name)
    {
        var now = App.Current.Clock.Now.Ticks;
        var latest = LatestKnown.Ticks;
        if (latest > now) Prefs.SetRecord(ReplacedKey + name, new ReplacedDate { date = latest, substitute = now, isNew = true });
        return now;
    }

    static long LatestEnd(TimeSpan period) => Math.Min(App.Current.Clock.Now.Ticks, DateTime.MaxValue.Ticks - period.Ticks) + period.Ticks;

    sealed class ReplacedDate
    {
        public long date, substitute, period;

        /// Begun under the clock that is behind, so that its true date is not known.
        public bool isNew;
    }
}
