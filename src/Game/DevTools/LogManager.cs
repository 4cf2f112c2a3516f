using Tolvane.Engine;
using Tolvane.Services;

namespace Tolvane.DevTools;

/// The diagnostic log file in the data folder. A game without a data folder has none.
public static class LogManager
{
    static string? FilePath => App.Current.Options.DataFolder is { Length: > 0 } folder ? Path.GetFullPath(Path.Combine(folder, "logs.txt")) : null;

    public static void SaveLog(string text)
    {
        if (FilePath is not { } path)
        {
            App.Current.Log.Warning("There is no data folder for logs.txt.");
            return;
        }
        try { File.AppendAllText(path, $"{text} {App.Current.Clock.Now}\n"); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { App.Current.Log.Warning(fault.Message); }
    }

    /// Also asks the system to open the file.
    public static string GetLogString()
    {
        if (FilePath is not { } path || !File.Exists(path)) return "";
        var text = "";
        try { text = File.ReadAllText(path); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { App.Current.Log.Warning(fault.Message); }
        App.Current.State<WebBrowser>().Launch(new(path));
        return text;
    }

    // Not used by the game itself

    /// Discards the text.
    public static void Log(string text) { }
}
