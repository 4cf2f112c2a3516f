using System.Globalization;
using System.Text.RegularExpressions;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.NoAdsFeature;

namespace Tolvane.Persistence;

/// All dates are those of the machine. If its clock was ahead and has been set right, what was stored meanwhile lies in the future,
/// and refills, gifts and daily offers would wait until then. So the next start moves these dates back as far as the clock.
public static partial class DataManager
{
    const string LATEST_TIME_KEY = "LATEST_TIME";

    /// A flight across the date line sets a clock back by a day.
    const int LeastDaysAhead = 2;

    /// The ticks of a date, alone or within a record.
    [GeneratedRegex(@"(?<![\w.])\d{18}(?![\w.])")]
    private static partial Regex Ticks { get; }

    /// Keeps how far the clock has come.
    public static void NoteTime()
    {
        if (Now > ReadDate(LATEST_TIME_KEY)) SetDate(LATEST_TIME_KEY, Now);
    }

    /// Must run before any feature reads its dates.
    public static void FollowClock()
    {
        var now = Now;
        // Whole days, so that a midnight stays one.
        var ahead = TimeSpan.FromDays(Math.Round((ReadDate(LATEST_TIME_KEY) - now).TotalDays));
        if (ahead.Days < LeastDaysAhead) return;
        App.Current.Log.Info($"the clock was {ahead.Days} days ahead: the dates from that time are moved back");
        App.Current.DataFolder.TryChangeAtOnce(() =>
        {
            MoveDates(date => date > now + ahead / 2 ? date - ahead : date);
            SetDate(LATEST_TIME_KEY, now);
        });
    }

    static void MoveDates(Func<DateTime, DateTime> move)
    {
        foreach (var (key, value) in Prefs.Entries.ToArray())
            if (value is string text && !IsTimeWithoutAds(key))
                Prefs.SetText(key, Ticks.Replace(text, ticks => $"{move(new(long.Parse(ticks.Value, CultureInfo.InvariantCulture))).Ticks}"));
        SpinWheel.SaveDailyResetTime(move(SpinWheel.ReadDailyResetTime(absent: Now)));
        foreach (var file in ShopDates.Select(ShopDate).Append(ShopStart).Append(SpinReset))
            if (file.TryRead(out var date)) file.Write(move(date));
        if (LoadBeginnerQuest() is not { } quest || move(quest.StartDate) == quest.StartDate) return;
        quest.StartDate = move(quest.StartDate);
        quest.StartDateString = quest.StartDate.ToString("o", CultureInfo.InvariantCulture);
        SaveBeginnerQuest(quest);
    }

    /// It is bought or given by the hour: turning the clock back must neither shorten nor prolong it.
    static bool IsTimeWithoutAds(string key) =>
        key == AdFreeService.KEY || key.StartsWith(new PlainTypeAddressBuilder().GetAddress(new StarterNoAdsData()), StringComparison.Ordinal);
}
