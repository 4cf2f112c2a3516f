namespace Tolvane.Engine.Storage;

/// Care for files that hold a player's progress.
public static class StoredFile
{
    /// A database's latest changes may lie in a file beside it, which SQLite finds by its name.
    static readonly string[] Companions = ["-wal", "-journal"];

    /// False for a pipe or a device, too, which might never end: whoever has passed a folder on can have put one there.
    public static bool HasContent(string path)
    {
        var file = new FileInfo(path);
        return file.Exists && (file.ResolveLinkTarget(returnFinalTarget: true) as FileInfo ?? file).Length > 0;
    }

    /// Copies a file that cannot be read to the next free name, and answers to which.
    public static string SetAside(string path)
    {
        var number = 1;
        while (IsTaken($"{path}{FileName.DamagedSuffix}{number}")) number++;
        var aside = $"{path}{FileName.DamagedSuffix}{number}";
        foreach (var companion in Companions.Prepend(""))
            if (HasContent(path + companion)) File.Copy(path + companion, aside + companion);
        return aside;
    }

    static bool IsTaken(string path) => Path.Exists(path) || Array.Exists(Companions, companion => Path.Exists(path + companion));
}
