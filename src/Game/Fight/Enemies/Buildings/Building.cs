using Tolvane.Fight.Combat;

namespace Tolvane.Fight.Enemies;

/// <summary>A destructible structure on the enemies' side.</summary>
public sealed class Building : Character
{
    // Not used by the game itself

    public ControllerState state;
}
