using System.Globalization;
using Tolvane.Content.Autoplay;

namespace Tolvane.Desktop;

/// Plays every stage as the player that it is tuned for, and writes a table of how it went.
static class HeadlessBalance
{
    /// Only the given stage, or all.
    public static int Play(string? onlyStage, int runs, int firstSeed, TextWriter output)
    {
        output.WriteLine($"""
            # Balance

            Written by `Tolvane --headless --balance --runs {runs} --seed {firstSeed}`. On EASY a beginner (`--skill 20`) plays the lead alone, or the
            lent brawler; on HARD a skilled player (`--skill 50`) has a partner. Nobody revives. The levels are those of the plain player of
            `tools/Playthrough` when he first comes there on EASY, and halfway between the lowest without a warning and his on HARD. From
            level 15 on the lead has two cats, as strong as a player's are by then; nobody has a dispatch bonus.
            Health lost is in full bars of one brawler; the seconds are those of fighting, in the runs that were won.

            Wanted: 88 wins in 100 on EASY and 70 on HARD, 13 fewer at a boss, and more at a chapter's start than at its end.
            The knob is the third number of a stage's `Strength`: its enemies' attack, in percent.

            | stage | enemies | attack | team | wins in 100 | health lost | seconds |
            |---|---|---|---|---|---|---|
            """);
        var isSound = true;
        foreach (var stage in onlyStage == null ? AutoplayPlan.Stages : [onlyStage])
        {
            foreach (var difficulty in AutoplayPlan.DifficultyNames)
            {
                var skill = difficulty == AutoplayPlan.DifficultyNames.First() ? BattleBot.BeginnerSkill : BattleBot.UsualSkill;
                var plan = new AutoplayPlan(stage) { Difficulty = difficulty, Skill = skill }.AsBalanced();
                var results = new AutoplayResult[runs];
                Parallel.For(0, runs, run => results[run] = AutoplayRun.Run(plan, firstSeed + run));
                output.WriteLine(Row(plan, results));
                output.Flush();
                // Kept out of the table, which is usually redirected into a file.
                foreach (var run in results.Where(static run => !run.IsSound)) Console.Error.WriteLine($"{run}\n{run.Report}");
                isSound &= results.All(static run => run.IsSound);
            }
        }
        return isSound ? 0 : 1;
    }

    static string Row(AutoplayPlan plan, AutoplayResult[] runs)
    {
        var won = runs.Where(static run => run.Result == AutoplayResult.Victory).Select(static run => run.Seconds).ToArray();
        return string.Create(CultureInfo.InvariantCulture,
            $"| {plan.Stage} {plan.Difficulty} | {plan.EnemyLevel} | {plan.EnemyAttack} "
            + $"| {plan.Team[0]} {plan.Level ?? plan.UsualLevel}{(plan.PartnerLevel is { } partner ? $", {plan.Team[1]} {partner}" : "")} "
            + $"| {won.Length * 100.0 / runs.Length:0} | {runs.Average(static run => run.Lost):0.0} | {won.DefaultIfEmpty().Average():0} |");
    }
}
