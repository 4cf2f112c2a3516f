using System.ComponentModel;
using System.Diagnostics;

namespace Tolvane.Benchmarks;

/// <summary>
/// A virtual display, for a machine without a screen.
/// Otherwise the graphics driver would need more and more memory, because it keeps frames that are never shown.
/// </summary>
sealed class VirtualDisplay : IDisposable
{
    const string Variable = "DISPLAY";

    readonly Process? server;

    /// <summary>
    /// Starts the virtual display if the machine has none. Processes that are started later use it. Without the program Xvfb, nothing happens.
    /// </summary>
    public VirtualDisplay()
    {
        if (!OperatingSystem.IsLinux() || IsThere) return;
        // Xvfb picks a free display number, and prints it when the display is ready.
        var startInfo = new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1920x1080x24 -nolisten tcp")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        try { server = Process.Start(startInfo)!; }
        catch (Win32Exception) { return; }
        if (server.StandardOutput.ReadLine() is { } number) Environment.SetEnvironmentVariable(Variable, $":{number}");
    }

    public static bool IsThere => Environment.GetEnvironmentVariable(Variable) != null;

    public void Dispose()
    {
        server?.Kill();
        server?.Dispose();
    }
}
