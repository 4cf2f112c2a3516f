using System.Diagnostics;
using System.Globalization;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Menus;

namespace Tolvane.Desktop;

/// Times the phases from launch to the first full frame of the title.
sealed class StartTimes
{
    readonly List<(string What, double Since)> marks = [];
    readonly long begin = Stopwatch.GetTimestamp();

    /// How long the runtime took. Asked for late, since asking takes a part of the start.
    readonly Lazy<double> beforehand;

    public StartTimes()
    {
        beforehand = new(() =>
        {
            using var process = Process.GetCurrentProcess();
            return (DateTime.Now - process.StartTime).TotalMilliseconds - Since;
        });
        Mark("runtime");
    }

    /// Milliseconds since this program's first line.
    double Since => Stopwatch.GetElapsedTime(begin).TotalMilliseconds;

    public bool IsOver { get; private set; }

    /// Since the program was started.
    public double Milliseconds => beforehand.Value + Since;

    /// Records that a phase has just ended, from any thread. Only the first mark of a name counts.
    public void Mark(string what)
    {
        lock (marks)
            if (!IsOver && marks.FindIndex(mark => mark.What == what) < 0) marks.Add((what, Since));
    }

    /// After each frame that was shown: the last mark is the first one in which the player sees the whole title.
    public void Follow(App app)
    {
        if (IsOver) return;
        Mark("first frame");
        if (app.Scenes.Active.Name != GlobalConstants.SCENE_NAME_TITLESCREEN) return;
        if (LoadingScreen.IsVisible) return;
        Mark("title");
        IsOver = true;
    }

    /// One line for each mark: when it was reached, and how long it took.
    public string Table()
    {
        var former = 0.0;
        return string.Join('\n', marks.Select(mark =>
        {
            var reached = beforehand.Value + mark.Since;
            var took = reached - former;
            former = reached;
            return string.Create(CultureInfo.InvariantCulture, $"{mark.What,-16}{reached,6:0} ms{took,+7:+0}");
        }));
    }
}
