using System.Diagnostics;
using Tolvane.Brawlers;
using Tolvane.Content.Enemies;
using Tolvane.Content.Scenes;
using Tolvane.Enemies;
using Tolvane.Engine;

namespace Tolvane.Benchmarks;

/// Milliseconds of a frame in which thirty enemies crowd round a brawler.
sealed class CrowdFrame : Benchmark
{
    const int Count = 30, Frames = 900;

    public override string Name => "milliseconds a frame with 30 enemies in a fight";
    public override double Limit => 2;

    public override double Measure()
    {
        using var app = new App(new() { Seed = 1 });
        SceneList.Register(app);
        app.Scenes.Load("gauntlet");
        while (PlayerCharacterContainer.currentPlayer == null) app.Frame(1 / 60.0);
        string[] kinds = ["siga", "combo", "tanky", "ranged", "charger"];
        for (var i = 0; i < Count; i++)
            app.State<EnemyTemplates>()[kinds[i % kinds.Length]].Copy(at: new(0.5f + i * 0.33f, -0.6f + i % 6 * 0.24f)).Get<EnemyController>().visionRadius = 20;
        for (var i = 0; i < Frames; i++) app.Frame(1 / 60.0);
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < Frames; i++) app.Frame(1 / 60.0);
        return watch.Elapsed.TotalMilliseconds / Frames;
    }
}
