namespace Tolvane.Progression;

public sealed partial class CharacterButton
{
    /// The screen that a brawler's button serves, which decides what a press does.
    public enum ButtonType { FIGHTER_SCREEN, STAGE_SCREEN, DISPATCH, RAVEV_BUFFET }
}
