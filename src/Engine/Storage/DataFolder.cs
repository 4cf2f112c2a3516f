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

    /// Every record file that was asked for or written, null for those that are absent.
    readonly Dictionary<string, byte[]?> files = new(StringComparer.Ordinal);

    /// Held as long as the game runs; the system lets go of it even if the game is killed.
    FileStream? claim;
    PreferenceFile? preferenceFile;
    StorageTrouble trouble;

    /// Record files wait for the disk itself, which may take its time; preferences must not wait for them.
    readonly BackgroundWriter preferenceWriter, fileWriter;

    internal DataFolder(App app)
    {
        this.app = app;
        path = app.Options.DataFolder;
        preferences = new(Open);
        preferenceWriter = new(WritePreferences);
        fileWriter = new(WriteFiles);
    }

    /// Opened with the first question.
    public Preferences Preferences => preferences.Value;

    /// What is wrong at this moment.
    public StorageTrouble Trouble => preferenceWriter.IsFailing || fileWriter.IsFailing ? StorageTrouble.CannotWrite : trouble;

    /// Once for each kind, at the beginning of a frame.
    public event Action<StorageTrouble>? Troubled;

    public static bool HoldsProgress(string folder) => File.Exists(Path.Combine(folder, PreferenceFile.Name));

    internal Log Log => app.Log;
    internal Changes Changes => preferenceWriter.Changes;

    string PreferencePath => Path.Combine(path, PreferenceFile.Name);

    Preferences Open()
    {
        var entries = new Dictionary<string, object>(StringComparer.Ordinal);
        if (path.Length == 0) return new(this, entries);
        try
        {
            Directory.CreateDirectory(path);
            claim = new(Path.Combine(path, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            Load(entries);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or SqliteException)
        {
            Report(IsClaimedByAnother(fault) ? StorageTrouble.InUse : StorageTrouble.CannotWrite, fault.Message);
            LoadOnly(entries);
        }
        return new(this, entries);
    }

    /// What the systems answer when somebody else holds a file: Linux, macOS and Windows.
    static bool IsClaimedByAnother(Exception fault) => fault is IOException { HResult: 11 or 35 or unchecked((int)0x80070020) };

    void Load(Dictionary<string, object> entries)
    {
        try { preferenceFile = PreferenceFile.Open(PreferencePath, entries); }
        catch (SqliteException fault) when (PreferenceFile.IsDamage(fault, PreferencePath))
        {
            var aside = PreferenceFile.Mend(PreferencePath, entries);
            Report(StorageTrouble.Damaged, $"'{PreferenceFile.Name}' was damaged: {entries.Count} entries were saved, the old file is kept as '{aside}'");
            preferenceFile = PreferenceFile.Open(PreferencePath, []);
        }
    }

    /// The game starts with the progress there is. Unless it knows all of it, nothing it does may take its place.
    void LoadOnly(Dictionary<string, object> entries)
    {
        var isComplete = false;
        try { isComplete = PreferenceFile.Read(PreferencePath, entries); }
        catch (SqliteException fault) { Log.Warning($"'{PreferenceFile.Name}' cannot be read: {fault.Message}"); }
        if (isComplete) return;
        claim?.Dispose();
        claim = null;
    }

    void WritePreferences(Changes changes)
    {
        // A disk that was full at the start may have room by now.
        preferenceFile ??= PreferenceFile.Open(PreferencePath, []);
        preferenceFile.Write(changes);
    }

    void Report(StorageTrouble what, string why)
    {
        trouble = what;
        if (!reported.Add(what)) return;
        Log.Warning($"progress: {why}");
        app.Post(() => Troubled?.Invoke(what));
    }

    /// Costs nothing while nothing has changed.
    internal void EndFrame()
    {
        if (claim == null) return;
        Hear(preferenceWriter.Send());
        Hear(fileWriter.Send());
    }

    /// Waits until everything is on the disk, or cannot get there.
    public void Flush()
    {
        if (claim == null) return;
        Hear(preferenceWriter.Flush());
        Hear(fileWriter.Flush());
    }

    void Hear(Exception? fault)
    {
        if (fault != null) Report(StorageTrouble.CannotWrite, fault.Message);
        else if (trouble == StorageTrouble.CannotWrite && preferenceFile != null) trouble = StorageTrouble.None;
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
            if (File.Exists(file)) File.Delete(file);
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

    /// Whether it holds any file or directory, counting those that are still to be written.
    public bool HasAnyEntry() =>
        files.Values.Any(static bytes => bytes != null) || Directory.Exists(path) && Directory.EnumerateFileSystemEntries(path).Any();

    /// Removes one directory of record files with everything in it. Waits for the disk.
    public void DeleteDirectory(string directory)
    {
        ArgumentException.ThrowIfNullOrEmpty(directory);
        var prefix = FileName.Check(directory) + Path.DirectorySeparatorChar;
        // Opening the preferences settles whether this game may write.
        _ = Preferences;
        foreach (var name in files.Keys.Where(name => name.StartsWith(prefix, StringComparison.Ordinal)).ToArray()) PutFile(name, null);
        var folder = Path.Combine(path, directory);
        if (claim == null) return;
        Flush();
        try
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { Hear(fault); }
    }

    /// None if there is no such file.
    internal byte[]? ReadFile(string name)
    {
        if (files.TryGetValue(name, out var known)) return known;
        var file = Path.Combine(path, name);
        byte[]? bytes = null;
        try
        {
            if (path.Length > 0 && File.Exists(file)) bytes = File.ReadAllBytes(file);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{name}' cannot be read: {fault.Message}");
        }
        files[name] = bytes;
        return bytes;
    }

    internal void PutFile(string name, byte[]? bytes)
    {
        // Opened with the preferences: only then is it known whether this game may write.
        _ = Preferences;
        files[name] = bytes;
        fileWriter.Changes.Values[name] = bytes;
    }

    /// What holds no such value, or was damaged, is absent from now on and lies beside under another name.
    internal void Refuse(string name, byte[] bytes, string why)
    {
        Log.Error($"'{name}' is set aside as '{name}.damaged': {why}");
        PutFile($"{name}.damaged", bytes);
        PutFile(name, null);
    }
}
