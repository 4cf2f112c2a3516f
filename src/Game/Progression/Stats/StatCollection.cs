namespace Tolvane.Progression.Stats;

/// <summary>Holds one number for each stat. It is 0 for a stat that was never set.</summary>
public sealed class StatCollection
{
    static readonly int Kinds = Enum.GetValues<ComputationStat>().Length;

    readonly float[] stats = new float[Kinds];

    public void AddStat(ComputationStat stat, float value) => stats[(int)stat] += value;
    public float SetStat(ComputationStat stat, float value) => stats[(int)stat] = value;
    public float GetStatValue(ComputationStat stat) => stats[(int)stat];
}
