using System.Diagnostics;
using Tolvane.Content.Fight.Enemies;
using Tolvane.Engine;
using Tolvane.Fight.Enemies;

namespace Tolvane.Benchmarks;

/// <summary>Measures the milliseconds that a frame takes while thirty enemies crowd round a brawler.</summary>
sealed class CrowdFrame : Battle
{
    const int Count = 30;
    const double Seconds = 15;

    public override string Name => "milliseconds a frame with 30 enemies in a fight";
    public override double Limit => 2;

    public override double Measure()
    {
        using var app = Open("gauntlet");
        string[] kinds = ["siga", "combo", "tanky", "ranged", "charger"];
        for (var i = 0; i < Count; i++)
        {
            var enemy = app.State<EnemyTemplates>()[kinds[i % kinds.Length]].Copy(at: new(0.5f + i * 0.33f, -0.6f + i % 6 * 0.24f));
            enemy.Get<EnemyController>().visionRadius = 20;
        }
        Play(app, Seconds);
        var watch = Stopwatch.StartNew();
        Play(app, Seconds);
        return watch.Elapsed.TotalMilliseconds * FrameTime / Seconds;
    }
}
