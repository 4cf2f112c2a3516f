using System.Globalization;
using Tolvane.Content.Stages;

namespace Tolvane.Desktop;

/// Plays every stage with teams of several strengths, and writes a table of how often they win.
static class HeadlessBalance
{
    const float Newcomer = 0, Master = 1;

    /// The team's level, counted from that of the enemies.
    static readonly int[] Steps = [-6, -3, 0, 3];

    public static int Play(int runs, int firstSeed, TextWriter output)
    {
        output.WriteLine($"""
            # Balance

            Wins out of 100 of a newcomer and of a master, by the level of their team against that of the enemies, and in brackets how many
            of their brawlers fall. Then the seconds that both need with equal levels. Written by `Tolvane --headless --balance --runs {runs} --seed {firstSeed}`.

            Wanted: on EASY, with equal levels, a newcomer always wins the first stages of a chapter and half of his tries at the last one;
            a master always wins. On HARD a newcomer needs the higher level, and a master gets by with a lower one.

            | stage | enemies | {string.Join(" | ", Steps.Select(static step => step.ToString("level +0;level -0;equal", CultureInfo.InvariantCulture)))} | seconds |
            |---|---|{string.Concat(Steps.Select(static _ => "---|"))}---|
            """);
        var isSound = true;
        foreach (var stage in TrialPlan.Stages)
        {
            foreach (var difficulty in TrialPlan.DifficultyNames)
            {
                var plan = new TrialPlan(stage) { Difficulty = difficulty };
                var cells = new List<string>();
                var seconds = "";
                foreach (var step in Steps)
                {
                    var level = plan.EnemyLevel + step;
                    if (level < 1)
                    {
                        cells.Add("");
                        continue;
                    }
                    var newcomer = Try(plan with { Level = level, Skill = Newcomer });
                    var master = Try(plan with { Level = level, Skill = Master });
                    cells.Add($"{Tell(newcomer)}, {Tell(master)}");
                    if (step == 0) seconds = string.Create(CultureInfo.InvariantCulture, $"{newcomer.Average(static run => run.Seconds):0}, {master.Average(static run => run.Seconds):0}");
                    isSound &= newcomer.Concat(master).All(static run => run.IsSound);
                }
                output.WriteLine($"| {stage} {difficulty} | {plan.EnemyLevel} | {string.Join(" | ", cells)} | {seconds} |");
                output.Flush();
            }
        }
        return isSound ? 0 : 1;

        TrialResult[] Try(TrialPlan plan)
        {
            var results = new TrialResult[runs];
            Parallel.For(0, runs, run => results[run] = Trial.Run(plan, firstSeed + run));
            return results;
        }
    }

    static string Tell(TrialResult[] runs) => string.Create(CultureInfo.InvariantCulture,
        $"{runs.Count(static run => run.Result == TrialResult.Victory) * 100.0 / runs.Length:0} ({runs.Average(static run => run.Deaths):0.0})");
}
