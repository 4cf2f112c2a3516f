namespace Tolvane.Engine.Storage;

/// Changes that span preferences and record files. The files are first stored as journal rows, in the same transaction as the
/// preferences; a game that is killed before it has written them does so at its next start.
public sealed partial class DataFolder
{
    const string JournalPrefix = "(file) ";

    /// Of a file that is being written, or whose writing was cut off.
    const string UnfinishedSuffix = ".new";

    /// Files whose journal row is still on the disk.
    readonly HashSet<string> journal = new(StringComparer.Ordinal);

    /// Nothing goes to the disk while a change may still be undone.
    bool isHeld;

    sealed record Checkpoint(Dictionary<string, object> Entries, Dictionary<string, byte[]?> Files, Dictionary<string, object?> Unwritten);

    /// Grows with every change of a preference or a record file.
    public int Revision { get; internal set; }

    /// Stores all that `change` writes or, if it throws or the disk refuses, none of it. Waits for the disk.
    public bool TryChangeAtOnce(Action change)
    {
        Flush();
        var before = TakeCheckpoint();
        if (TryHeld(change) && TryCommit()) return true;
        RollBack(before);
        return false;
    }

    /// Runs `work` and undoes whatever it has stored.
    internal void Discarding(Action work)
    {
        var before = TakeCheckpoint();
        var revision = Revision;
        TryHeld(work);
        if (Revision != revision) RollBack(before);
    }

    bool TryHeld(Action work)
    {
        isHeld = true;
        try
        {
            work();
            return true;
        }
        catch (Exception fault)
        {
            Log.Fault("progress", fault);
            return false;
        }
        finally { isHeld = false; }
    }

    bool TryCommit()
    {
        if (claim == null) return true;
        foreach (var (name, bytes) in fileWriter.Changes.Values) WriteJournalRow(name, (byte[]?)bytes);
        AddBackup();
        var fault = preferenceWriter.Flush();
        Hear(fault);
        if (preferenceWriter.IsFailing) return false;
        // After a power cut, the files must not be newer than the preferences.
        preferenceFile?.Tidy();
        Hear(fileWriter.Flush());
        if (!fileWriter.IsFailing) CloseJournal(Changes);
        Flush();
        return true;
    }

    Checkpoint TakeCheckpoint() => new(Preferences.Copy(), new(files, StringComparer.Ordinal), new(fileWriter.Changes.Values));

    void RollBack(Checkpoint before)
    {
        Preferences.DeleteAll();
        foreach (var (key, value) in before.Entries) Preferences.Set(key, value);
        journal.Clear();
        files.Clear();
        foreach (var (name, bytes) in before.Files) files[name] = bytes;
        fileWriter.Changes.Values.Clear();
        foreach (var (name, bytes) in before.Unwritten) fileWriter.Changes.Values[name] = bytes;
    }

    /// An empty text stands for a deleted file.
    void WriteJournalRow(string name, byte[]? bytes)
    {
        journal.Add(name);
        Changes.Values[JournalPrefix + name] = Convert.ToBase64String(bytes ?? []);
    }

    void CloseJournal(Changes changes)
    {
        foreach (var name in journal) changes.Values[JournalPrefix + name] = null;
        journal.Clear();
    }

    /// Runs while the folder opens, possibly on another thread, so it writes without the background writers.
    void ReplayJournal(Dictionary<string, object> entries)
    {
        foreach (var key in entries.Keys.Where(static key => key.StartsWith(JournalPrefix, StringComparison.Ordinal)).ToArray())
        {
            entries.Remove(key, out var row);
            var name = key[JournalPrefix.Length..];
            journal.Add(name);
            files[name] = row is string { Length: > 0 } text ? Convert.FromBase64String(text) : null;
        }
        if (journal.Count == 0 || claim == null || preferenceFile == null) return;
        try
        {
            foreach (var name in journal) WriteFile(Path.Combine(path, name), files[name]);
            var closing = new Changes();
            CloseJournal(closing);
            preferenceFile.Write(closing);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or Microsoft.Data.Sqlite.SqliteException)
        {
            Report(StorageTrouble.CannotWrite, fault.Message);
        }
    }

    /// The record files of one directory as they are now, by the names that `RecordFile` takes.
    public IEnumerable<string> ListFiles(string directory)
    {
        _ = Preferences;
        var folder = Path.Combine(path, FileName.Check(directory));
        var onDisk = path.Length > 0 && Directory.Exists(folder) ? Directory.GetFiles(folder) : [];
        return onDisk.Where(static file => !file.EndsWith(UnfinishedSuffix, StringComparison.Ordinal))
            .Concat(files.Keys.Where(name => Path.GetDirectoryName(name) == directory))
            .Select(static file => Uri.UnescapeDataString(Path.GetFileName(file)))
            .Distinct().Order(StringComparer.Ordinal).ToArray().Where(name => ReadBytes(directory, name) != null);
    }

    /// A record file as it is stored, for copying it elsewhere; null if there is none.
    public byte[]? ReadBytes(string directory, string name) => ReadFile(FileName.PathOf(directory, name));

    /// Null deletes the file. The bytes are checked when the record is read.
    public void WriteBytes(string directory, string name, byte[]? bytes) => PutFile(FileName.PathOf(directory, name), bytes);
}
