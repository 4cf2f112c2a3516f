namespace Tolvane.Benchmarks;

/// <summary>
/// Measures how long the panels take to open. Each round opens every panel once in a new process, because a first opening takes longest.
/// The quickest round of each panel counts, because a busy machine hardly changes the quickest time.
/// </summary>
sealed class PanelOpening : Benchmark
{
    const int Rounds = 3;

    readonly Dictionary<string, double> panels = [];

    public override string Name => "milliseconds of the slowest frame while a panel opens";
    public override double Limit => 20;

    public override string Remark =>
        string.Join(", ", panels.OrderByDescending(static panel => panel.Value).Take(3).Select(static panel => $"{panel.Key} {panel.Value:0}"));

    public override double Measure()
    {
        for (var round = 0; round < Rounds; round++)
        {
            using var game = Launch.Probe("panels");
            foreach (var (panel, slowest) in game.Figures()) panels[panel] = Math.Min(slowest, panels.GetValueOrDefault(panel, double.MaxValue));
        }
        return panels.Values.Max();
    }
}
