using System.Diagnostics;
using Tolvane.Core;
using Tolvane.Desktop.Art;
using Tolvane.Desktop.Sound;
using Tolvane.Desktop.Text;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Menus;

namespace Tolvane.Desktop;

/// Makes the game on a worker thread while the graphics driver opens the window. In the usual start its start-up steps run there too.
sealed class Opening : IDisposable
{
    /// Seconds that the window may stay blank. If the start-up takes longer, the loading overlay is shown.
    const double LongestBlankWindow = 0.3;

    /// Seconds between frames that are not drawn.
    public const double Step = 0.002;

    /// Each step takes a frame. A start-up that needs more than these is waiting for clients outside or for drawings.
    const int BusyFrames = 200;

    readonly CommandLine line;
    readonly Task<App> making, preparing;
    readonly Task starting;
    readonly TaskCompletionSource titleShown = new(TaskCreationOptions.RunContinuationsAsynchronously);
    Task<LetterShapes> letters = null!;
    SoundOutput? sound;
    long windowOpened;
    volatile bool isOver;

    public Opening(CommandLine line, StartTimes start)
    {
        this.line = line;
        ShowsTitle = line.ShowsTitle;
        // All on one thread: a new one could not start while the graphics driver is being loaded.
        making = new(() => Setup.MakeApp(line));
        preparing = making.ContinueWith(made => Prepare(made.GetAwaiter().GetResult(), start), TaskContinuationOptions.ExecuteSynchronously);
        starting = preparing.ContinueWith(prepared => Start(prepared.GetAwaiter().GetResult()), TaskContinuationOptions.ExecuteSynchronously);
        // Not earlier: what follows on a task that is done runs on the thread that says so, which has to open the window.
        making.Start(TaskScheduler.Default);
    }

    /// For a window on a game that runs already.
    public Opening(App app, CommandLine line)
    {
        this.line = line;
        OpenArt(app);
        making = Task.FromResult(app);
        preparing = making;
        starting = Task.CompletedTask;
    }

    /// The usual start.
    public bool ShowsTitle { get; }

    /// With its first scene on the way. Waits until it is, and throws what went wrong.
    public App App => preparing.GetAwaiter().GetResult();

    /// There when the game is. Reads drawings before there are pages for them.
    public ArtStore Art { get; private set; } = null!;

    public LetterShapes Letters => letters.GetAwaiter().GetResult();

    App Prepare(App app, StartTimes start)
    {
        OpenArt(app);
        Setup.Prepare(app, line, start);
        return app;
    }

    void OpenArt(App app)
    {
        Art = new(app.State<ArtLibrary>(), Path.Combine(app.Options.CacheFolder, "art"), pages: null, line.Height);
        letters = Task.Run(() => new LetterShapes(Art.Letters));
    }

    void Start(App app)
    {
        if (!ShowsTitle) return;
        app.Screen.IsShown = true;
        app.Screen.Resize(line.Width, line.Height);
        var last = Stopwatch.GetTimestamp();
        while (!isOver && !app.IsQuitting && IsShort && !IsTitleReady)
        {
            var now = Stopwatch.GetTimestamp();
            app.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            // Only the title waits for its drawings.
            if (IsTitleOpen) Art.Follow();
            else Art.StartNeeded();
            if (app.Time.Frame > BusyFrames) Thread.Sleep(1);
        }
    }

    bool IsTitleOpen => App.Scenes.Active.Name == GlobalConstants.SCENE_NAME_TITLESCREEN;
    bool IsTitleReady => IsTitleOpen && !LoadingScreen.IsVisible;

    public void OnTitleShown()
    {
        // Sounds are loaded now. Before, that would have taken cores away from the start.
        titleShown.SetResult();
        App.State<ArtLibrary>().ReadFightersAhead();
    }

    /// No other library can be loaded together with the graphics driver, and the start-up steps need the progress at once.
    public void WaitForProgress() => _ = making.GetAwaiter().GetResult().Preferences;

    /// From now on the window is there, and blank.
    public void OnWindowOpened()
    {
        Volatile.Write(ref windowOpened, Stopwatch.GetTimestamp());
        if (line.Shot == null) sound = new(App, ShowsTitle ? titleShown.Task : null);
    }

    /// True while the window may still stay blank.
    public bool IsShort => ShowsTitle && Volatile.Read(ref windowOpened) is var opened
        && (opened == 0 || Stopwatch.GetElapsedTime(opened).TotalSeconds < LongestBlankWindow);

    /// Waits that long for the start-up steps. After them the game runs on the caller's thread.
    public bool HasEnded(int milliseconds)
    {
        if (Task.WaitAny([starting], milliseconds) < 0) return false;
        starting.GetAwaiter().GetResult();
        return true;
    }

    public void Dispose()
    {
        isOver = true;
        Task.WaitAny(starting);
        sound?.Dispose();
        if (making.IsCompletedSuccessfully) making.Result.Dispose();
    }
}
