using Tolvane.Engine;

namespace Tolvane.Stages;

/// Brings enemies into the fight.
public class Spawner : Component
{
    public virtual bool LimitReached() => true;
}
