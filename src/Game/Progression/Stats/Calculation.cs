using Tolvane.Core.Helpers;

namespace Tolvane.Progression.Stats;

/// Contributes to a stat. Contributions of a chain are added up; none sees what another gave.
public abstract class CalculationHandler : ChainLink<CalculationHandler>
{
    public float Process(ComputationStat stat, float value) => Contribute(stat, value) + (Next?.Process(stat, value) ?? 0);

    protected abstract float Contribute(ComputationStat stat, float value);
}

public sealed class AddStatCalculationHandler(float addValue, ComputationStat stat) : CalculationHandler
{
    protected override float Contribute(ComputationStat asked, float value) => asked == stat ? addValue : 0;
}

/// A fraction of what the stat is without any bonus.
public sealed class MultiplyStatCalculationHandler(float mulValue, ComputationStat stat) : CalculationHandler
{
    protected override float Contribute(ComputationStat asked, float value) => asked == stat ? mulValue * value : 0;
}

/// The contributions to one side of a brawler's stats: the base, or the bonus upon it.
public sealed class PlayerStatHandler
{
    readonly List<CalculationHandler> handlers = [];

    public void AddCalculationHandler(CalculationHandler? handler)
    {
        if (handler != null) handlers.Add(handler);
    }

    public void RemoveCalculationHandler(CalculationHandler handler) => handlers.Remove(handler);

    public float Calculate(ComputationStat stat, float value)
    {
        var sum = 0f;
        foreach (var handler in handlers) sum += handler.Process(stat, value);
        return sum;
    }
}
