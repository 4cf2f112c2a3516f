using System.Globalization;
using System.Text.Json;
using Tolvane.Engine;

namespace Tolvane.Persistence;

/// Records and dates in the preferences. What cannot be read is logged, set aside under another key and counts as absent,
/// so that one damaged entry never stops a feature.
public static class Stored
{
    const string SetAside = "damaged ";

    public static void SaveRecord<T>(string key, T record) => PlayerPrefs.SetString(key, RecordJson.Write(record));

    public static T LoadRecord<T>(string key, T absent)
    {
        if (!PlayerPrefs.HasKey(key)) return absent;
        var text = PlayerPrefs.GetString(key);
        try
        {
            if (RecordJson.Read<T>(text) is { } record) return record;
        }
        catch (Exception failure) when (failure is JsonException or NotSupportedException or InvalidOperationException) { }
        Reject(key, text);
        return absent;
    }

    public static void SaveDate(string key, DateTime date) => PlayerPrefs.SetString(key, date.Ticks.ToString(CultureInfo.InvariantCulture));

    /// The zero date unless told otherwise.
    public static DateTime LoadDate(string key, DateTime absent = default)
    {
        if (!PlayerPrefs.HasKey(key)) return absent;
        var text = PlayerPrefs.GetString(key);
        if (long.TryParse(text, CultureInfo.InvariantCulture, out var ticks) && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks) return new(ticks);
        Reject(key, text);
        return absent;
    }

    /// Only the presence of a flag counts.
    public static void SetFlag(string key) => PlayerPrefs.SetInt(key, 1);

    static void Reject(string key, string text)
    {
        App.Current.Log.Warning($"the entry '{key}' cannot be read and is set aside");
        PlayerPrefs.SetString(SetAside + key, text);
        PlayerPrefs.DeleteKey(key);
    }
}
