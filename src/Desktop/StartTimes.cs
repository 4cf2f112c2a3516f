using System.Diagnostics;
using System.Globalization;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Menus;

namespace Tolvane.Desktop;

/// Times the phases from launch to the first full frame of the title.
sealed class StartTimes
{
    readonly List<(string What, double Milliseconds)> marks = [];
    readonly long begin = Stopwatch.GetTimestamp();
    readonly double beforehand;

    public StartTimes()
    {
        using var process = Process.GetCurrentProcess();
        beforehand = (DateTime.Now - process.StartTime).TotalMilliseconds;
        marks.Add(("runtime", beforehand));
    }

    public bool IsOver { get; private set; }

    /// Since the program was started.
    public double Milliseconds => beforehand + Stopwatch.GetElapsedTime(begin).TotalMilliseconds;

    /// Records that a phase has just ended. Only the first mark of a name counts.
    public void Mark(string what)
    {
        if (!IsOver && marks.FindIndex(mark => mark.What == what) < 0) marks.Add((what, Milliseconds));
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
            var took = mark.Milliseconds - former;
            former = mark.Milliseconds;
            return string.Create(CultureInfo.InvariantCulture, $"{mark.What,-16}{mark.Milliseconds,6:0} ms{took,+7:+0}");
        }));
    }
}
