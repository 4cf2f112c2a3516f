using System.Globalization;

namespace Tolvane.Engine.Storage;

/// Turns any text into the name of one file. Ordinary names stay as they are.
internal static class FileName
{
    const int Longest = 120;

    static readonly HashSet<string> Devices = new(StringComparer.OrdinalIgnoreCase)
    {
        "CON", "PRN", "AUX", "NUL", "COM1", "COM2", "COM3", "COM4", "COM5", "COM6", "COM7", "COM8", "COM9",
        "LPT1", "LPT2", "LPT3", "LPT4", "LPT5", "LPT6", "LPT7", "LPT8", "LPT9",
    };

    public static string Of(string name)
    {
        var safe = Uri.EscapeDataString(name);
        // No hidden files, no "..", and no reserved device names.
        if (safe.Length == 0 || safe[0] == '.' || safe[^1] == '.' || Devices.Contains(safe.Split('.')[0])) safe = $"%{safe}%";
        if (safe.Length <= Longest) return safe;
        var rest = Checksum.Of(System.Text.Encoding.UTF8.GetBytes(name)).ToString("x16", CultureInfo.InvariantCulture);
        return $"{safe[..(Longest - rest.Length)]}{rest}";
    }

    public static string PathOf(string directory, string name) => Path.Combine(Check(directory), Of(name));

    /// Directory names come from the code only, so a bad one is a bug.
    public static string Check(string directory) => directory.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-')
        ? directory
        : throw new ArgumentException($"'{directory}' is no name for a directory of records");
}
