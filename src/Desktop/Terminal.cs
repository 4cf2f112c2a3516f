using System.Runtime.InteropServices;

namespace Tolvane.Desktop;

/// Where the program's own words go. On Windows a game is no console program: it has to ask for the console that it was started from, and
/// started by a click it has none.
static class Terminal
{
    const int ParentProcess = -1;

    /// Before the first word is written. What was led into a file still goes there.
    public static void Open()
    {
        if (OperatingSystem.IsWindows()) AttachConsole(ParentProcess);
    }

    /// Why the game does not start.
    public static void Complain(string why)
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null) ShowMessage(0, why, "Tolvane", 0);
        else Console.Error.WriteLine($"tolvane: {why}");
    }

    [DllImport("kernel32.dll")]
    static extern bool AttachConsole(int process);

    [DllImport("user32.dll", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    static extern int ShowMessage(nint owner, string text, string title, uint kind);
}
