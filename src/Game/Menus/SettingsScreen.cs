using Tolvane.Engine;

namespace Tolvane.Menus;

/// Where the player sets sound, language and controls.
public sealed class SettingsScreen : Component
{
    /// The hand that holds the stick; the battle buttons go to the other side.
    public enum MovementHand { LEFT, RIGHT }
}
