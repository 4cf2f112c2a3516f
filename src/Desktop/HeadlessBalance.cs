using System.Globalization;
using Tolvane.Content.Autoplay;

namespace Tolvane.Desktop;

/// Plays every stage with teams of several strengths, and writes a table of how often they win.
static class HeadlessBalance
{
    const int Training = 3;

    static readonly (string Name, float Skill)[] Players = [("newcomer", 0), ("skilled", 0.5f), ("master", 1)];

    public static int Play(int runs, int firstSeed, TextWriter output)
    {
        output.WriteLine($"""
            # Balance

            Wins out of 100 of a newcomer, a skilled player and a master, at the level that the stage is made for, alone on EASY and
            with a partner on HARD; in brackets how much health they lose, in full bars of one brawler.
            Then a newcomer whose team is {Training} levels above, and the seconds of all.
            Written by `Tolvane --headless --balance --runs {runs} --seed {firstSeed}`.

            Wanted: on EASY a newcomer always wins the first stage of the chapter, nearly always the second and third but not unharmed, the
            fourth in 85 tries of 100 and the last in 75. On HARD a skilled player nearly always wins the first stage and about two
            thirds of the last; a master always wins.

            | stage | enemies | team | {string.Join(" | ", Players.Select(static player => player.Name))} | newcomer +{Training} | seconds |
            |---|---|---|{string.Concat(Players.Select(static _ => "---|"))}---|---|
            """);
        var isSound = true;
        foreach (var stage in AutoplayPlan.Stages)
        {
            foreach (var difficulty in AutoplayPlan.DifficultyNames)
            {
                var plan = new AutoplayPlan(stage) { Difficulty = difficulty }.AsBalanced();
                var level = plan.Level ?? plan.UsualLevel;
                var usual = Players.Select(player => Try(plan with { Skill = player.Skill })).ToArray();
                var trained = Try(plan with { Skill = Players[0].Skill, Level = level + Training });
                var seconds = usual.Select(static tries =>
                    tries.Average(static run => run.Seconds).ToString("0", CultureInfo.InvariantCulture));
                output.WriteLine($"| {stage} {difficulty} | {plan.EnemyLevel} | {level} "
                    + $"| {string.Join(" | ", usual.Select(Tell))} | {Tell(trained)} | {string.Join(", ", seconds)} |");
                output.Flush();
                isSound &= usual.Append(trained).All(static tries => tries.All(static run => run.IsSound));
            }
        }
        return isSound ? 0 : 1;

        AutoplayResult[] Try(AutoplayPlan plan)
        {
            var results = new AutoplayResult[runs];
            Parallel.For(0, runs, run => results[run] = AutoplayRun.Run(plan, firstSeed + run));
            // Kept out of the table, which is usually redirected into a file.
            foreach (var run in results.Where(static run => !run.IsSound)) Console.Error.WriteLine($"{run}\n{run.Report}");
            return results;
        }
    }

    static string Tell(AutoplayResult[] runs) => string.Create(CultureInfo.InvariantCulture,
        $"{runs.Count(static run => run.Result == AutoplayResult.Victory) * 100.0 / runs.Length:0} ({runs.Average(static run => run.Lost):0.0})");
}
