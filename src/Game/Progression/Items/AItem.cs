using Tolvane.Engine;

namespace Tolvane.Progression;

/// A reward that is worked out when it is asked for.
public abstract class AItem : Asset
{
    /// What a preview shows.
    public abstract ItemAmountPair GetSample();

    /// What it gives now.
    public abstract ItemAmountPair GetResult();

    // Not used by the game itself

    /// Everything it can give.
    public abstract ItemAmountPair[] GetList();
}
