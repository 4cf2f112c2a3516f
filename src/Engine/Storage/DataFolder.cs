using Microsoft.Data.Sqlite;

namespace Tolvane.Engine.Storage;

/// Where the player's progress is kept: preferences and record files. All is read from memory; what a frame has changed goes to
/// the disk in one piece, on another thread. One game at a time writes: a second one on the same folder reads what is there,
/// is told, and keeps nothing, because two that write would mix their progress. Without a folder all stays in memory.
public sealed class DataFolder
{
    readonly App app;
    readonly string path;
    readonly Lazy<Preferences> preferences;
    readonly HashSet<StorageTrouble> reported = [];

    /// Held as long as the game runs; the system lets go of it even if the game is killed.
    FileStream? claim;
    PreferenceFile? preferenceFile;

    /// Record files wait for the disk itself, which may take its time; preferences must not wait for them.
    readonly Courier preferenceCourier, fileCourier;

    internal DataFolder(App app)
    {
        this.app = app;
        path = app.Options.DataFolder;
        preferences = new(Open, isThreadSafe: false);
        preferenceCourier = new(changes => preferenceFile!.Write(changes));
        fileCourier = new(WriteFiles);
    }

    /// Opened with the first question.
    public Preferences Preferences => preferences.Value;

    /// The last that was reported.
    public StorageTrouble Trouble { get; private set; }

    /// Once for each kind, at the beginning of a frame.
    public event Action<StorageTrouble>? Troubled;

    internal Log Log => app.Log;
    internal Changes Changes => preferenceCourier.Changes;

    string PreferencePath => Path.Combine(path, PreferenceFile.Name);

    Preferences Open()
    {
        var entries = new Dictionary<string, object>(StringComparer.Ordinal);
        if (path.Length == 0) return new(this, entries);
        try
        {
            Claim();
            Load(entries);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or SqliteException)
        {
            Report(IsClaimedByAnother(fault) ? StorageTrouble.InUse : StorageTrouble.CannotWrite, fault.Message);
            LoadWithoutKeeping(entries);
        }
        return new(this, entries);
    }

    void Claim()
    {
        Directory.CreateDirectory(path);
        claim = new(Path.Combine(path, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }

    /// What the systems answer when somebody else holds a file: Linux, macOS and Windows.
    static bool IsClaimedByAnother(Exception fault) => fault is IOException { HResult: 11 or 35 or unchecked((int)0x80070020) };

    void Load(Dictionary<string, object> entries)
    {
        try { preferenceFile = PreferenceFile.Open(PreferencePath, entries); }
        catch (SqliteException fault) when (PreferenceFile.IsDamage(fault, PreferencePath))
        {
            var aside = SetAside(PreferenceFile.Name);
            PreferenceFile.Salvage(Path.Combine(path, aside), entries);
            Report(StorageTrouble.Damaged, $"'{PreferenceFile.Name}' is damaged and was set aside as '{aside}'; {entries.Count} entries were saved");
            preferenceFile = PreferenceFile.Open(PreferencePath, []);
            foreach (var (key, value) in entries) Changes.Values[key] = value;
        }
    }

    /// The game starts with the progress there is, but what could be mistaken for a newer state never reaches the disk.
    void LoadWithoutKeeping(Dictionary<string, object> entries)
    {
        claim?.Dispose();
        claim = null;
        try { PreferenceFile.Read(PreferencePath, entries); }
        catch (SqliteException fault) { Log.Warning($"'{PreferenceFile.Name}' cannot be read: {fault.Message}"); }
    }

    /// Moves an unreadable file out of the way, under a name that is still free, and answers that name.
    string SetAside(string name)
    {
        var number = 1;
        while (File.Exists(Path.Combine(path, $"{name}.damaged{number}"))) number++;
        var aside = $"{name}.damaged{number}";
        File.Move(Path.Combine(path, name), Path.Combine(path, aside));
        // The latest changes of a game that was killed lie in a log beside the file, which goes by its name.
        if (File.Exists(Path.Combine(path, $"{name}-wal"))) File.Move(Path.Combine(path, $"{name}-wal"), Path.Combine(path, $"{aside}-wal"));
        File.Delete(Path.Combine(path, $"{name}-shm"));
        return aside;
    }

    void Report(StorageTrouble trouble, string why)
    {
        Trouble = trouble;
        if (!reported.Add(trouble)) return;
        Log.Warning($"progress: {why}");
        app.Post(() => Troubled?.Invoke(trouble));
    }

    /// Costs nothing while nothing has changed.
    internal void EndFrame()
    {
        if (claim == null) return;
        Hear(preferenceCourier.Send());
        Hear(fileCourier.Send());
    }

    /// Waits until everything is on the disk, or cannot get there.
    public void Flush()
    {
        if (claim == null) return;
        Hear(preferenceCourier.Flush());
        Hear(fileCourier.Flush());
    }

    void Hear(Exception? fault)
    {
        if (fault != null) Report(StorageTrouble.CannotWrite, fault.Message);
    }

    void WriteFiles(Changes changes)
    {
        foreach (var (name, bytes) in changes.Values) WriteFile(Path.Combine(path, name), (byte[]?)bytes);
    }

    /// Under another name first: whoever looks finds the old file or the new one.
    static void WriteFile(string file, byte[]? bytes)
    {
        if (bytes == null)
        {
            File.Delete(file);
            return;
        }
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using (var stream = new FileStream(file + ".new", FileMode.Create, FileAccess.Write))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(file + ".new", file, overwrite: true);
    }

    internal void Close()
    {
        Flush();
        preferenceFile?.Dispose();
        claim?.Dispose();
        preferenceFile = null;
        claim = null;
    }

    /// The newest bytes, which may still be on their way to the disk; none if there is no such file.
    internal byte[]? ReadFile(string name)
    {
        _ = Preferences;
        if (fileCourier.TryFind(name, out var bytes)) return (byte[]?)bytes;
        var file = Path.Combine(path, name);
        if (path.Length == 0 || !File.Exists(file)) return null;
        try { return File.ReadAllBytes(file); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{name}' cannot be read: {fault.Message}");
            return null;
        }
    }

    internal void PutFile(string name, byte[]? bytes)
    {
        _ = Preferences;
        fileCourier.Changes.Values[name] = bytes;
    }

    /// What holds no such value, or was damaged, is absent from now on and lies beside under another name.
    internal void Refuse(string name, byte[] bytes, string why)
    {
        Log.Error($"'{name}' is set aside as '{name}.damaged': {why}");
        PutFile($"{name}.damaged", bytes);
        PutFile(name, null);
    }
}
