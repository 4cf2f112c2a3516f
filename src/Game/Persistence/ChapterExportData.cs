namespace Tolvane.Persistence;

/// One chapter's stars as a backup carries them.
public sealed class ChapterExportData
{
    public int chapter;
    public bool unlocked;
    public bool isEvent;

    /// In catalogue order; null for a chapter that does not exist.
    public StageSavedData[]? stagesSavedData;
}
