using Tolvane.Combat;

namespace Tolvane.Enemies;

/// A destructible structure on the enemies' side.
public sealed class Building : Character
{
    // Not used by the game itself

    public ControllerState state;
}
