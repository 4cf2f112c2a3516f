using System.Diagnostics;
using System.Globalization;

namespace Tolvane.Benchmarks;

/// Starts the game as a player does and reads when it showed its title. The first start of all bakes drawings and does not count.
sealed class Start : Benchmark
{
    const int Starts = 4;

    public override string Name => "milliseconds from the start of the program to its title";
    public override double Limit => 1000;

    public override double Measure()
    {
        var data = Directory.CreateTempSubdirectory("start").FullName;
        try
        {
            Play(data);
            return Enumerable.Range(0, Starts).Min(_ => Play(data));
        }
        finally { Directory.Delete(data, recursive: true); }
    }

    static double Play(string data)
    {
        var how = new ProcessStartInfo("dotnet", ["run", "--project", "src/Desktop", "-c", "Release", "--", "--debug", "--data", data])
        {
            WorkingDirectory = FindSolution(),
            RedirectStandardError = true,
            RedirectStandardOutput = true,
        };
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") == null) how.Environment["SDL_VIDEODRIVER"] = "offscreen";
        using var game = Process.Start(how)!;
        game.OutputDataReceived += static (_, _) => { };
        game.BeginOutputReadLine();
        try
        {
            while (game.StandardError.ReadLine() is { } line)
                if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is ["title", var reached, "ms", ..]) return double.Parse(reached, CultureInfo.InvariantCulture);
            throw new InvalidOperationException("the game ended before its title");
        }
        finally
        {
            game.Kill(entireProcessTree: true);
            game.WaitForExit();
        }
    }

    static string FindSolution()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Tolvane.slnx")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("the benchmarks lie outside the game's folder");
        return folder;
    }
}
