namespace Tolvane.Benchmarks;

/// The bot plays the last stage, with its two backdrops and three bosses in one. A first game bakes the drawings and does not count.
sealed class PeakMemory : Benchmark
{
    const string Size = "1920x1080", Stage = "6-5";
    const int Seconds = 30;

    double game, empty;

    public override string Name => "peak memory in the heaviest battle at 1080 lines / empty window";
    public override double Limit => 2.2;
    public override string Remark => $"{game / 1e6:0} / {empty / 1e6:0} MB";

    public override double Measure()
    {
        using (var window = Launch.Probe("empty", Size))
        {
            window.Read("settled");
            empty = window.PeakBytes;
        }
        using var data = new ScratchData();
        Fight(data);
        game = Fight(data);
        return game / empty;
    }

    static double Fight(ScratchData data)
    {
        using var game = Launch.Game(data.Folder, "--size", Size, "--stage", Stage, "--difficulty", "HARD", "--autoplay", "--seed", "1");
        Thread.Sleep(TimeSpan.FromSeconds(Seconds));
        return game.PeakBytes;
    }
}

/// Ten seconds of every stage, each from and back to the overworld, and then every panel. Drawings are baked on the way.
sealed class MemoryGrowth : Benchmark
{
    double first, last;

    public override string Name => "memory after all stages and panels / after the first stage";
    public override double Limit => 1.15;
    public override string Remark => $"{last / 1e6:0} / {first / 1e6:0} MB";

    public override double Measure()
    {
        using var data = new ScratchData();
        using var game = Launch.Probe("tour", data.Folder);
        first = game.Read("first");
        last = game.Read("last");
        return last / first;
    }
}
