namespace Tolvane.Stages;

/// Several waves that count as one objective: each comes when the one before is beaten.
public sealed class GauntletStageObjective : SectionObjective, ISectionObserver
{
    public List<GauntletWaveObjective> waves = [];

    int objectiveCompletedCount;

    public override void Initialize()
    {
        objectiveCompletedCount = 0;
        foreach (var wave in waves) wave.RegisterObserver(this);
        base.Initialize();
        Open(0);
    }

    public void OnObservedObjectiveCompleted(SectionObjective objective)
    {
        objective.RemoveObserver(this);
        objectiveCompletedCount++;
        if (objectiveCompletedCount >= waves.Count) OnSelfCompleted();
        else Open(objectiveCompletedCount);
    }

    public void AllObjectivesComplete(SectionObjective? objective) => OnSelfCompleted();

    void Open(int wave)
    {
        if (wave >= waves.Count) return;
        waves[wave].Initialize();
        waves[wave].Node.IsActive = true;
    }
}

/// One wave of a gauntlet.
public sealed class GauntletWaveObjective : SectionObjective, ISectionObserver
{
    public List<SectionObjective> waveObjectives = [];

    int objectiveCompletedCount;

    public override void Initialize()
    {
        objectiveCompletedCount = 0;
        foreach (var objective in waveObjectives)
        {
            objective.RegisterObserver(this);
            objective.Initialize();
        }
        base.Initialize();
    }

    public void OnObservedObjectiveCompleted(SectionObjective objective)
    {
        objectiveCompletedCount++;
        objective.RemoveObserver(this);
        if (objectiveCompletedCount == waveObjectives.Count) OnSelfCompleted();
    }

    public void AllObjectivesComplete(SectionObjective? objective) => OnSelfCompleted();
}
