using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// A question about the player's progress that features ask before they open.
public abstract class ScriptableCondition : Asset
{
    public abstract bool IsSatisfied();
}

/// Compares a game variable, or asks another condition.
public readonly record struct Condition
{
    public enum ValueType { VARIABLE, CUSTOM }
    public enum ConditionType { EQUAL, NOT_EQUAL, LESS, GREATER, LESS_OR_EQUAL, GREATER_OR_EQUAL }

    public ValueType _valueType { get; init; }
    public ScriptableCondition? _customCondition { get; init; }
    public Variable variable { get; init; }
    public ConditionType conditionType { get; init; }

    public bool IsSatisfied() => _valueType == ValueType.CUSTOM
        ? _customCondition!.IsSatisfied()
        : IsSatisfied(VariableManager.Instance?.GetVariable(variable.name!) ?? default);

    /// What is expected stands on the left: "less than 2" holds from 3 on.
    bool IsSatisfied(Variable current) => conditionType switch
    {
        ConditionType.EQUAL => variable.HasValueOf(current),
        ConditionType.NOT_EQUAL => !variable.HasValueOf(current),
        ConditionType.LESS => variable < current,
        ConditionType.GREATER => variable > current,
        ConditionType.LESS_OR_EQUAL => variable <= current,
        ConditionType.GREATER_OR_EQUAL => variable >= current,
        _ => false,
    };
}

/// Several conditions that must all hold, or one of those that have a number of their own.
public class ConditionState : ScriptableCondition
{
    const int None = -1, Energy = 0;

    public int customIndex = None;
    public Condition[] conditions = [];
    public bool energyOn = true;

    public override bool IsSatisfied() => customIndex switch
    {
        None => Array.TrueForAll(conditions, static condition => condition.IsSatisfied()),
        Energy => GlobalSettings.energyOn == energyOn,
        _ => true,
    };
}
