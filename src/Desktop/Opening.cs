using System.Diagnostics;
using Tolvane.Core;
using Tolvane.Desktop.Art;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Desktop;

/// Runs the start-up frames on a worker thread while the graphics driver opens the window.
sealed class Opening : IDisposable
{
    /// Seconds that the window may stay blank. If the start-up takes longer, the loading overlay is shown.
    const double LongestBlankWindow = 0.3;

    /// Seconds between frames that are not drawn.
    public const double Step = 0.002;

    /// Each step takes a frame. A start-up that needs more than these is waiting for clients outside.
    const int BusyFrames = 200;

    readonly App app;
    readonly Task work;
    readonly TaskCompletionSource titleShown = new(TaskCreationOptions.RunContinuationsAsynchronously);
    long endAsked;

    public Opening(App app, int screenHeight)
    {
        this.app = app;
        app.Screen.IsShown = true;
        Art = Window.OpenArt(app, pages: null, screenHeight);
        work = Task.Run(Run);
    }

    /// Reads the title's drawings meanwhile, and goes on in the window.
    public ArtStore Art { get; }

    void Run()
    {
        var last = Stopwatch.GetTimestamp();
        // The title waits for its drawings, which need the window.
        while (IsShort && app.Scenes.Active.Name != GlobalConstants.SCENE_NAME_TITLESCREEN)
        {
            var now = Stopwatch.GetTimestamp();
            app.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            Art.StartNeeded();
            if (app.Time.Frame > BusyFrames) Thread.Sleep(1);
        }
    }

    /// For work that would take cores away from the start.
    public Task TitleShown => titleShown.Task;

    public void OnTitleShown()
    {
        titleShown.SetResult();
        StartProfile.End();
        app.State<ArtLibrary>().ReadFightersAhead();
    }

    /// True while the window may still stay blank.
    public bool IsShort => Volatile.Read(ref endAsked) is var asked
        && (asked == 0 || Stopwatch.GetElapsedTime(asked).TotalSeconds < LongestBlankWindow);

    /// Waits for the worker; from then on the game runs on the caller's thread.
    public void Dispose()
    {
        if (endAsked == 0) Volatile.Write(ref endAsked, Stopwatch.GetTimestamp());
        work.Wait();
    }
}
