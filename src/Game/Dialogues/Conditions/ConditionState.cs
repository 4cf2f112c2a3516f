using Tolvane.Core;

namespace Tolvane.Dialogues;

/// <summary>Several conditions that must all be met, or a built-in test chosen by `customIndex`.</summary>
public class ConditionState : ScriptableCondition
{
    const int NoCustomTest = -1, EnergyTest = 0;

    public int customIndex = NoCustomTest;
    public Condition[] conditions = [];

    /// <summary>The energy test is met if `GlobalSettings.energyOn` has this value. That setting decides whether stages cost energy.</summary>
    public bool energyOn = true;

    public override bool IsSatisfied() => customIndex == NoCustomTest ? CheckConditions() : CheckCustomIndex();

    public bool CheckConditions() => Array.TrueForAll(conditions, static condition => condition.IsSatisfied());
    public bool CheckCustomIndex() => customIndex != EnergyTest || IsEnergyCondition();
    public bool IsEnergyCondition() => GlobalSettings.energyOn == energyOn;
}
