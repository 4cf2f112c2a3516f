using System.Diagnostics;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Desktop;

/// Runs the game's first frames, in which it gets itself ready, while the graphics driver opens the window.
sealed class Opening : IDisposable
{
    /// Usually all is ready before the window. If some service outside does not answer, the player sees what the game waits for.
    const double LongestBlankWindow = 0.3;

    /// In seconds, between frames that nobody sees.
    public const double Step = 0.002;

    readonly App app;
    readonly Task work;
    long endAsked;

    public Opening(App app)
    {
        this.app = app;
        // The window asks for it, too.
        _ = app.State<ArtLibrary>();
        app.Screen.IsShown = true;
        // The slowest part of it, wanted a moment later.
        Task.Run(() => app.Preferences);
        work = Task.Run(Run);
    }

    void Run()
    {
        var last = Stopwatch.GetTimestamp();
        // The title waits for its drawings, which need the window.
        while (IsShort && app.Scenes.Active.Name != GlobalConstants.SCENE_NAME_TITLESCREEN)
        {
            var now = Stopwatch.GetTimestamp();
            app.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            // Some steps wait for clients outside.
            Thread.Sleep(1);
        }
    }

    /// Until the player has waited long enough before an empty window.
    public bool IsShort => Volatile.Read(ref endAsked) is var asked && (asked == 0 || Stopwatch.GetElapsedTime(asked).TotalSeconds < LongestBlankWindow);

    /// From here on the game belongs to the caller's thread.
    public void Dispose()
    {
        if (endAsked == 0) Volatile.Write(ref endAsked, Stopwatch.GetTimestamp());
        work.Wait();
    }
}
