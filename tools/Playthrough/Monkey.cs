using Tolvane.Content.Startup;

namespace Tolvane.Playthrough;

/// Presses controls at random.
sealed class Monkey(Options options)
{
    public int Play()
    {
        var dice = new Random(options.Seed);
        using var session = new Session(options.Seed);
        if (options.Traces) session.Hands.Noted += Console.WriteLine;
        session.Start(save: PreparedSave.Mid);
        for (var tap = 0; tap < options.Taps && session.Faults.Count == 0; tap++)
        {
            session.Wait(0.5);
            if (session.Sight.Controls() is { Count: > 0 } controls) session.Hands.Tap(controls[dice.Next(controls.Count)]);
        }
        if (session.Faults.Count == 0) return 0;
        new Evidence(options.Pictures).Keep(session, $"monkey-{options.Seed}", session.Faults.FirstOrDefault() ?? "");
        return 1;
    }
}
