namespace Tolvane.Persistence.Cloud;

/// One change that waits to be merged into a cloud document.
/// Of several changes with the same key only the newest is kept. `Entry` is what changed, and empty where it is the whole document.
public record AutoSaveData(string Document, string Key, string Entry)
{
    public virtual bool IsReady => true;
}
