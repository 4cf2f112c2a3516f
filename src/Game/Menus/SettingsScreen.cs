namespace Tolvane.Menus;

/// Where the player sets sound, language and controls.
public sealed class SettingsScreen : OverworldPanel
{
    /// The hand that holds the stick; the battle buttons go to the other side.
    public enum MovementHand { LEFT, RIGHT }
}
