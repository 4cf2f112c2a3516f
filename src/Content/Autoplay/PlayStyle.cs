namespace Tolvane.Content.Autoplay;

/// How much of the fight the bot takes part in.
public enum PlayStyle
{
    /// Uses everything, and dodges what it sees coming.
    DODGES,

    /// Presses every button as soon as it works, but neither rolls nor steps off a marked floor.
    PRESSES,

    /// Walks to the nearest enemy and taps, and does nothing else.
    TAPS,
}
