using Tolvane.Core.Localization;

namespace Tolvane.Modes;

public static class PatrolTexts
{
    /// "2h 0m 30s", "45s".
    public static string Duration(TimeSpan time) => time switch
    {
        { TotalHours: >= 1 } => LocalizationTermConstants.Format("PATROL_HOURS", (int)time.TotalHours, time.Minutes, time.Seconds),
        { Minutes: > 0 } => LocalizationTermConstants.Format("PATROL_MINUTES", time.Minutes, time.Seconds),
        _ => LocalizationTermConstants.Format("PATROL_SECONDS", Math.Max(0, time.Seconds)),
    };

    internal static string Rate(int gold, string suffixTerm) => $"{gold}{LocalizationTermConstants.GetLocalized(suffixTerm)}";
}
