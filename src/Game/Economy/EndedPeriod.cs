using Tolvane.Engine;
using Tolvane.Engine.Storage;

namespace Tolvane.Economy;

/// What the player still had when a day or week ended, such as unclaimed quests. The clock may have been ahead then: once it is right, the period
/// goes on, and the later one waits in its place. The keys are those of its preferences, or how they begin.
public sealed class EndedPeriod(string name, params string[] keys)
{
    readonly string address = "ENDED_PERIOD_" + name;

    static Preferences Prefs => App.Current.Preferences;
    static DateTime Now => App.Current.Clock.Now;

    /// Before the new period changes anything.
    public void Keep(DateTime start, DateTime end) =>
        Store(new() { start = start.Ticks, end = end.Ticks, nextStart = Now.Date.Ticks });

    /// True if the clock stands in the other period, whose preferences then take the place of the present ones.
    public bool TryResume()
    {
        if (Prefs.GetRecord<Period>(address) is not { } other || !other.Contains(Now.Ticks)) return false;
        Store(new() { start = other.start, end = other.end, nextStart = other.nextStart, isNext = !other.isNext });
        foreach (var key in OwnKeys()) Prefs.Delete(key);
        foreach (var (key, text) in other.texts) Prefs.SetText(key, text);
        foreach (var (key, number) in other.numbers) Prefs.SetInt(key, number);
        return true;
    }

    void Store(Period period)
    {
        foreach (var key in OwnKeys())
            if (Prefs.Entries[key] is int number) period.numbers[key] = number;
            else period.texts[key] = Prefs.GetText(key);
        Prefs.SetRecord(address, period);
    }

    string[] OwnKeys() => [.. Prefs.Entries.Keys.Where(key => Array.Exists(keys, own => key.StartsWith(own, StringComparison.Ordinal)))];

    sealed class Period
    {
        public long start, end, nextStart;

        /// It is the later one of the two.
        public bool isNext;
        public Dictionary<string, string> texts = [];
        public Dictionary<string, int> numbers = [];

        public bool Contains(long ticks) => isNext ? ticks >= nextStart : ticks >= start && ticks < end;
    }
}
