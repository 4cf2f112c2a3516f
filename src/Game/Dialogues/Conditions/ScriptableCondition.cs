using Tolvane.Engine;

namespace Tolvane.Dialogues;

public interface ICondition
{
    string GetDescription();
    bool IsSatisfied();
}

/// <summary>
/// A condition about the player's progress. Tutorial steps and features check it before they open.
/// The result is never cached.
/// </summary>
public abstract class ScriptableCondition : Asset, ICondition
{
    /// <summary>A description for developers.</summary>
    public virtual string GetDescription() => "";

    public abstract bool IsSatisfied();
}
