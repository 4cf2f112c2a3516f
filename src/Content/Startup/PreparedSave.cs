namespace Tolvane.Content.Startup;

/// Progress that tests and `--saved` start from. Each feature stores its share in `Feature.PrepareSave`.
public enum PreparedSave
{
    /// Nothing is stored.
    New,

    /// Chapters 1 and 2 are won on EASY, and chapter 3 is open.
    Mid,

    /// Every stage is won on both difficulties, and everything is open.
    All,
}
