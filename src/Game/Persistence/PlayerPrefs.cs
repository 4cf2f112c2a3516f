using Tolvane.Engine;

namespace Tolvane.Persistence;

/// Small values by name. Reading never touches the disk.
public static class PlayerPrefs
{
    sealed class State
    {
        public readonly Dictionary<string, object> Entries = [];
    }

    static Dictionary<string, object> Entries => App.Current.State<State>().Entries;

    public static bool HasKey(string key) => Entries.ContainsKey(key);

    public static int GetInt(string key, int absent = 0) => Entries.GetValueOrDefault(key) as int? ?? absent;
    public static float GetFloat(string key, float absent = 0) => Entries.GetValueOrDefault(key) as float? ?? absent;
    public static string GetString(string key, string absent = "") => Entries.GetValueOrDefault(key) as string ?? absent;

    public static void SetInt(string key, int value) => Entries[key] = value;
    public static void SetFloat(string key, float value) => Entries[key] = value;
    public static void SetString(string key, string value) => Entries[key] = value;

    public static void DeleteKey(string key) => Entries.Remove(key);
    public static void DeleteAll() => Entries.Clear();
}
