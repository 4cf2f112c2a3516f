namespace Tolvane.Engine.Storage;

/// What has to reach the disk together: the last value under each name, null where it was deleted.
internal sealed class Changes
{
    public readonly Dictionary<string, object?> Values = new(StringComparer.Ordinal);

    /// Everything earlier goes before these are written.
    public bool DeletesAll { get; private set; }

    /// Written once these changes are on the disk.
    public BackupFile? Backup { get; set; }

    public bool IsEmpty => Values.Count == 0 && !DeletesAll;

    public void DeleteAll()
    {
        Values.Clear();
        DeletesAll = true;
    }

    /// Takes back earlier changes that could not be written; later ones win.
    public void AddEarlier(Changes earlier)
    {
        if (DeletesAll) return;
        Backup ??= earlier.Backup;
        DeletesAll = earlier.DeletesAll;
        foreach (var (name, value) in earlier.Values) Values.TryAdd(name, value);
    }
}
