using Tolvane.Desktop;
using Tolvane.Engine;
using Tolvane.Engine.Storage;

var start = new StartTimes();
DataFolder.ReadyLibrary();
Memory.GiveBackLargeBlocks();
CommandLine line;
try { line = CommandLine.Read(args); }
catch (FormatException fault) { return Refuse(fault.Message); }

if (line.AsksForHelp)
{
    Console.WriteLine(CommandLine.Help);
    return 0;
}

try { line.Plan?.Check(); }
catch (FormatException fault) { return Refuse(fault.Message); }
if (line is { MeasuresBalance: true }) return HeadlessBalance.Play(line.Plan?.Stage, line.Runs, line.Seed ?? 1, Console.Out);
if (line is { IsHeadless: true, Plan: { } battle }) return new HeadlessRuns(battle, line.Seed ?? 1, line.Runs).Play(Console.Out);

if (line.IsHeadless)
{
    try
    {
        using var unseen = Setup.MakeApp(line);
        Setup.Prepare(unseen, line, start);
        while (!unseen.IsQuitting && unseen.Time.Uptime < line.After)
        {
            line.Keys.Play(unseen);
            unseen.Frame(1 / 60.0);
        }
        return unseen.Log.FaultCount > 0 ? 1 : 0;
    }
    catch (FormatException fault) { return Refuse(fault.Message); }
}

// Both take their time, and the window has to be opened by this thread.
using var opening = new Opening(line, start);
using var strip = line.Shot != null ? new FilmStrip(line) : null;
using var window = new Window(opening, line, start, strip);
start.Mark("window");
if (line.Shot == null && Display.IsMissing()) return Refuse("there is no display to play on; --shot FILE draws a picture without one");
using var ending = new Ending(opening);
try
{
    if (opening.ShowsTitle) opening.WaitForProgress();
    window.Run();
}
catch (Exception fault) when (fault is FormatException or ContentFault) { return Refuse(fault.Message); }
if (strip == null) return 0;
if (strip.TrySave() is { } why) return Refuse($"--shot: {why}");
if (!strip.IsBlank) return opening.App.Log.FaultCount > 0 ? 1 : 0;
Console.Error.WriteLine("tolvane: the picture shows nothing");
return 1;

static int Refuse(string why)
{
    Console.Error.WriteLine($"tolvane: {why}");
    return 2;
}
