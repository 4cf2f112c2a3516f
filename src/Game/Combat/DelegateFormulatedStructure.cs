using System.Numerics;

namespace Tolvane.Combat;

/// A stat that is the sum of what others contribute. The sum is taken when a contribution comes or goes.
public sealed class DelegateFormulatedStructure<T> where T : struct, INumber<T>
{
    readonly List<Func<T>> formula = [];

    public T Value { get; private set; }

    public void Register(Func<T> contribution)
    {
        formula.Add(contribution);
        Value = Compute();
    }

    /// Takes back the latest of equal ones.
    public void Unregister(Func<T> contribution)
    {
        var index = formula.LastIndexOf(contribution);
        if (index >= 0) formula.RemoveAt(index);
        Value = Compute();
    }

    public T Compute()
    {
        var sum = T.Zero;
        foreach (var contribution in formula) sum += contribution();
        return sum;
    }
}
