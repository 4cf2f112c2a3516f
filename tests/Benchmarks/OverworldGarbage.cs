using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Benchmarks;

/// <summary>
/// Measures the bytes that the median frame of the overworld allocates.
/// Some frames do allocate, because the countdowns write a new text once a second.
/// </summary>
sealed class OverworldGarbage : Benchmark
{
    const int Frames = 600;

    public override string Name => "bytes allocated by a drawn frame of the overworld";
    public override double Limit => 0;

    public override double Measure()
    {
        using var app = new App(new() { Seed = 1 });
        GameStart.Register(app, PreparedSave.Mid);
        GameStart.Open(app, GlobalConstants.SCENE_NAME_OVERWORLD);
        app.Screen.IsShown = true;
        var bytes = new long[Frames];
        for (var frame = -Frames; frame < Frames; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            app.RunFrame(1 / 60.0);
            if (frame >= 0) bytes[frame] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        if (app.Scenes.Active.Name != GlobalConstants.SCENE_NAME_OVERWORLD) throw new InvalidOperationException("it did not open");
        Array.Sort(bytes);
        return bytes[Frames / 2];
    }
}
