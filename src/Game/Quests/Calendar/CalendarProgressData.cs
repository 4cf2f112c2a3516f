using System.Globalization;
using Tolvane.Engine;
using Tolvane.Engine.Storage;
using Tolvane.Progression;

namespace Tolvane.Quests;

/// One day's visit.
public sealed class CheckInData
{
    public bool available, claimed, checkedIn;

    /// By the local clock, in decimal.
    public string checkInDateTicks = "";

    /// Stands for a day without a visit.
    public static CheckInData Default() => new() { available = true };

    /// Year 1 for a text that holds no date.
    public static DateTime ParseTicks(string text) =>
        long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var ticks) && ticks <= DateTime.MaxValue.Ticks
            ? new(ticks)
            : default;

    public DateTime GetCheckInDateTime() => ParseTicks(checkInDateTicks);
    public void SetDate(DateTime date) => checkInDateTicks = date.Ticks.ToString(CultureInfo.InvariantCulture);
    public bool CanBeClaimed() => available && checkedIn && !claimed;
    public void Claim() => claimed = true;

    // Not used by the game itself

    /// Year 1 stays where it is.
    public static DateTime DayBefore(DateTime date) => new(Math.Max(0, date.Ticks - TimeSpan.TicksPerDay));
}

/// The visits of one cycle; the first is day 1.
public sealed class CalendarProgressData
{
    public List<CheckInData> checkIns = [];

    /// A full list gets no further entry.
    public void CheckIn(int limit)
    {
        if (checkIns.Count >= limit)
        {
            TrimCheckins(limit);
            return;
        }
        var visit = new CheckInData { available = true, checkedIn = true };
        visit.SetDate(App.Current.Clock.Now);
        checkIns.Add(visit);
    }

    public void TrimCheckins(int limit)
    {
        if (checkIns.Count > limit) checkIns.RemoveRange(limit, checkIns.Count - limit);
    }

    public int CountCurrentDays(bool checkInOnly) => checkIns.Count(entry => entry.checkedIn || !checkInOnly);

    /// An entry that was never checked in has nothing to claim, and counts too.
    public int ClaimedCount() => checkIns.Count(static entry => entry.claimed || !entry.checkedIn);

    public CheckInData GetLastCheckInData() => checkIns.LastOrDefault() ?? CheckInData.Default();

    public string ToJson() => JsonRecords.Write(this);

    // Not used by the game itself

    public void MoveCheckInDates()
    {
        foreach (var entry in checkIns)
        {
            entry.SetDate(CheckInData.DayBefore(entry.GetCheckInDateTime()));
            App.Current.Log.RoutineError(entry.GetCheckInDateTime().ToString(CultureInfo.InvariantCulture));
        }
    }
}

/// One reward for each day of the calendar.
public readonly record struct CalendarRewardsData(ItemAmountPair[] rewards);

// Not used by the game itself

public enum CheckInRetention { KEEP, RESET_ON_MISS, SKIP_LATE }
