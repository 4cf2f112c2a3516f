namespace Tolvane.Engine.Storage;

/// Why the player's progress is not kept as it should be. The game says so; play goes on.
public enum StorageTrouble
{
    None,

    /// The same game runs already. This one may look at the progress but keeps nothing, so it should not be played.
    InUse,

    /// The progress is of a later version of the game. It is left as it is, so this game should not be played either.
    OfLaterVersion,

    /// A full disk, which is tried again from time to time, or a folder that may not be written, which is tried at the next start.
    CannotWrite,

    /// Some progress was unreadable. The damaged file lies beside the new one.
    Damaged,

    /// The file was damaged, and the game has gone back to its last checked copy.
    Restored,
}
