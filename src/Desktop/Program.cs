using Tolvane.Brawlers.Autoplay;
using Tolvane.Content.DevScenes;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Desktop;
using Tolvane.Desktop.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Outside;
using Tolvane.Engine.Physics;
using Tolvane.Engine.Storage;
using Tolvane.Services;

var start = new StartTimes();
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

var folder = line.DataFolder ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Tolvane");
if (line.ShowsTitle) StartProfile.Begin(folder);
var pictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);
// A prepared save never takes the place of somebody's progress.
var keepsProgress = line.Save == null || line.DataFolder != null && !DataFolder.HoldsProgress(folder);
if (!keepsProgress) Console.Error.WriteLine("tolvane: the prepared save lasts for this run only");
using var app = new App(new()
{
    Seed = line.Seed ?? Environment.TickCount,
    Clock = new SystemClock(line.ClockShift),
    DataFolder = keepsProgress ? folder : "",
    CloudFolder = line.CloudFolder ?? (keepsProgress ? Path.GetFullPath(Path.Combine(folder, "..", "Tolvane Cloud")) : ""),
    CacheFolder = folder,
    PictureFolder = Path.Combine(pictures, "Tolvane"),
});
if (line.ShowsTitle) GameStart.ReadAhead(app);
DevLog.IsMuted = !line.ShowsDebug;
app.Log.Written += entry =>
{
    // With the time since launch, for profiling the start.
    if (line.ShowsDebug) Console.Error.WriteLine($"{start.Milliseconds,6:0} ms {entry}");
    else if (entry is { Level: >= LogLevel.Warning, IsRoutine: false }) Console.Error.WriteLine(entry);
};
OutsideServices.Current.Network = new LocalNetwork { IsReachable = !line.IsOffline };
OutsideServices.Current.Advertising = new LocalAdvertising { Trouble = line.AdTrouble };
CloudLine.Current.IsInStep = line.IsHeadless || line.Shot != null;
foreach (var client in OutsideServices.Current.CloudClients)
{
    client.Behaviour = line.CloudBehaviour;
    if (line.IsCloudSlow) client.Delay += 2;
}
GameStart.Register(app, line.Save ?? PreparedSave.New);
if (line.HasDevTools) DeveloperSwitch.TurnOn(app);
if (line.Language is { } language)
{
    try
    {
        if (!LocalizationTermConstants.GetAllLanguages().Contains(language)) return Refuse($"there is no language '{language}', see --help");
        LocalizationTermConstants.SetLanguage(language);
    }
    catch (Exception fault) when (fault.GetBaseException() is ContentFault cause) { return Refuse(cause.Message); }
}
start.Mark("game");
if (line.Plan is { } plan) plan.Open(app);
else
{
    var first = line.Scene ?? GameStart.FirstScene;
    if (line is { Scene: not null, HasDevTools: false } && GameStart.Panels.Any(panel => panel.IsForDevelopers && panel.Name == first))
        return Refuse($"the scene '{first}' needs --dev");
    if (!app.Scenes.Exists(first)) return Refuse($"there is no scene '{first}'; there are: {string.Join(", ", app.Scenes.Names.Order())}");
    GameStart.Open(app, first);
}
if (line.ShowsDebug) app.Add(new SceneNode("colliders") { Components = { new ColliderSketch(), new PathSketch() } }).Persist();

if (line.IsHeadless)
{
    while (!app.IsQuitting && app.Time.Uptime < line.After)
    {
        line.Keys.Play(app);
        app.Frame(1 / 60.0);
    }
    return app.Log.FaultCount > 0 ? 1 : 0;
}
using var opening = line.ShowsTitle ? new Opening(app, line.Height) : null;
using var sound = line.Shot == null ? new SoundOutput(app, opening?.TitleShown) : null;
using var strip = line.Shot != null ? new FilmStrip(line) : null;
using var window = new Window(app, line, start, opening, strip);
start.Mark("window");
if (line.Shot == null && Display.IsMissing()) return Refuse("there is no display to play on; --shot FILE draws a picture without one");
using var ending = new Ending(app);
try { window.Run(); }
catch (ContentFault fault) { return Refuse(fault.Message); }
if (strip == null) return 0;
if (strip.TrySave() is { } why) return Refuse($"--shot: {why}");
if (!strip.IsBlank) return app.Log.FaultCount > 0 ? 1 : 0;
Console.Error.WriteLine("tolvane: the picture shows nothing");
return 1;

static int Refuse(string why)
{
    Console.Error.WriteLine($"tolvane: {why}");
    return 2;
}
