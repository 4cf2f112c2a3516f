using System.Globalization;
using Tolvane.Combat;
using Tolvane.Content.Scenes;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Stages;

/// What came of a trial.
public sealed record TrialResult(int Seed, string Result, double Seconds, int Dealt, int Taken, int Blows, int Deaths, int Stars, int Exceptions)
{
    public const string Victory = "victory", Defeat = "defeat", Stuck = "stuck";

    /// How much health was struck off the team, in full bars of those who were struck.
    public double Lost { get; init; }

    /// If something went wrong: how to see the moment, where everybody stood, and the last lines of the log.
    public string Report { get; init; } = "";

    public bool IsSound => Exceptions == 0 && Result != Stuck;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"seed={Seed} result={Result} seconds={Seconds:0.0} dealt={Dealt} taken={Taken} blows={Blows} deaths={Deaths} stars={Stars} exceptions={Exceptions}");
}

/// A stage that the machine plays from its start to its end, as fast as it can.
public sealed class Trial
{
    const double FrameTime = 1 / 60.0;

    /// Game seconds without a blow and without a new part of the stage.
    const double LongestStandstill = 60;

    /// However busy everybody is.
    const double LongestBattle = 1200;
    const int FaultsTold = 3, LinesTold = 8;

    readonly TrialPlan plan;
    readonly App app;
    int dealt, taken, blows, deaths;
    double lastProgress, lost;
    SectionArea? lastArea;

    Trial(TrialPlan plan, int seed)
    {
        this.plan = plan;
        app = new(new() { Seed = seed });
        SceneList.Register(app);
        plan.Open(app);
        app.Messages.Subscribe<DamageSignal>(null, Count);
        app.Messages.Subscribe<CharacterDeathEvent>(null, CountDeath);
    }

    public static TrialResult Run(TrialPlan plan, int seed)
    {
        var trial = new Trial(plan with { Skill = plan.Skill ?? TrialPlan.UsualSkill }, seed);
        try { return trial.Play(); }
        finally { trial.app.Dispose(); }
    }

    void Count(DamageSignal damage)
    {
        if (damage.Target.character is not { } struck) return;
        if (struck is not Enemy)
        {
            taken += damage.Damage;
            lost += (double)damage.Damage / struck.hpVital.total;
            return;
        }
        dealt += damage.Damage;
        blows++;
        lastProgress = app.Time.Now;
    }

    void CountDeath(CharacterDeathEvent death)
    {
        if (death.Character is not Enemy) deaths++;
    }

    TrialResult Play()
    {
        string? result;
        do app.Frame(FrameTime);
        while ((result = FindResult()) == null);
        var stage = Stage.instance;
        var stars = result == TrialResult.Victory ? stage!.GetCompletionData().CountStar() : 0;
        var faults = app.Log.FaultCount;
        var told = new TrialResult(app.Options.Seed, result, stage?.stageTime ?? 0, dealt, taken, blows, deaths, stars, faults) { Lost = lost };
        return told.IsSound ? told : told with { Report = Describe() };
    }

    string? FindResult()
    {
        if (Stage.instance is { isComplete: true }) return TrialResult.Victory;
        if (GameOverMenu.isPanelShown) return TrialResult.Defeat;
        if (Stage.instance?.currentArea is { } area && area != lastArea) (lastArea, lastProgress) = (area, app.Time.Now);
        return app.Time.Now - lastProgress > LongestStandstill || app.Time.Now > LongestBattle ? TrialResult.Stuck : null;
    }

    string Describe()
    {
        var fighters = new List<Character>();
        app.FindAll(fighters);
        var places = fighters.Select(static fighter => $"  {fighter.Node.Name} at {fighter.Node.WorldPosition}, {fighter.hpVital.currentInt} hit points");
        var moment = string.Create(CultureInfo.InvariantCulture, $"{app.Time.Now:0.0}");
        var log = app.Log.LastLines();
        return string.Join('\n',
        [
            $"  see it: Tolvane {plan} --seed {app.Options.Seed} --shot moment.png --after {moment}", $"  in {lastArea?.Node.Path}", .. places,
            .. log.Where(static line => line.Level == LogLevel.Fault).Take(FaultsTold).Concat(log.TakeLast(LinesTold)).Select(static line => $"  {line}"),
        ]);
    }
}
