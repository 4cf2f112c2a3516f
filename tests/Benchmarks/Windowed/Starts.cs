namespace Tolvane.Benchmarks;

/// Milliseconds of the game's start and of a window that draws one sprite, taken in turn; the quickest of each counts. Several rows share them.
sealed class Starts
{
    /// A single start takes up to a tenth longer than the quickest.
    const int Rounds = 4, StartsPerRound = 4;

    public Starts()
    {
        for (var round = 0; round < Rounds; round++)
        {
            using var data = new ScratchData();
            First = Math.Min(First, ToTitle(data, secondsOnTitle: 8));
            for (var start = 0; start < StartsPerRound; start++)
            {
                using (var window = Launch.Probe("sprite", "1280x720")) Sprite = Math.Min(Sprite, window.Read("shown"));
                Later = Math.Min(Later, ToTitle(data, secondsOnTitle: 0));
            }
        }
    }

    public double Sprite { get; } = double.MaxValue;

    /// With nothing baked.
    public double First { get; } = double.MaxValue;
    public double Later { get; } = double.MaxValue;

    /// The sounds are baked while the title is shown.
    static double ToTitle(ScratchData data, double secondsOnTitle)
    {
        using var game = Launch.Game(data.Folder, "--debug");
        var reached = game.Read("title");
        Thread.Sleep(TimeSpan.FromSeconds(secondsOnTitle));
        return reached;
    }
}

sealed class Start(Lazy<Starts> starts) : Benchmark
{
    public override string Name => "milliseconds from the start of the program to its title";
    public override double Limit => 1000;
    public override double Measure() => starts.Value.Later;
}

sealed class StartAgainstSprite(Lazy<Starts> starts) : Benchmark
{
    public override string Name => "start to title / window with one sprite";
    public override double Limit => 1.8;
    public override string Remark => $"{starts.Value.Later:0} / {starts.Value.Sprite:0} ms";
    public override double Measure() => starts.Value.Later / starts.Value.Sprite;
}

sealed class FirstStart(Lazy<Starts> starts) : Benchmark
{
    public override string Name => "very first start, nothing baked / window with one sprite";
    public override double Limit => 4;
    public override string Remark => $"{starts.Value.First:0} / {starts.Value.Sprite:0} ms";
    public override double Measure() => starts.Value.First / starts.Value.Sprite;
}

/// The first way into a fight and back of a session, with baked drawings. The slower direction counts.
sealed class Trip(Lazy<Starts> starts) : Benchmark
{
    const int Rounds = 4;

    double fight = double.MaxValue, back = double.MaxValue;

    public override string Name => "play button to the fight, or back / window with one sprite";
    public override double Limit => 1.25;
    public override string Remark => $"{fight:0} there, {back:0} back / {starts.Value.Sprite:0} ms";

    public override double Measure()
    {
        using var data = new ScratchData();
        for (var round = 0; round < Rounds; round++)
        {
            // The first round rests long enough for both songs to be baked.
            using var game = Launch.Probe("trip", data.Folder, round == 0 ? "12" : "1");
            fight = Math.Min(fight, game.Read("fight"));
            back = Math.Min(back, game.Read("back"));
        }
        return Math.Max(fight, back) / starts.Value.Sprite;
    }
}
