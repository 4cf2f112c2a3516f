namespace Tolvane.Engine.Storage;

/// Writes files that can be made again.
public static class CacheFile
{
    const long SpaceForProgress = 500_000_000;

    /// To a draft that is renamed when it is complete, since the game may be killed at any moment. False when the disk is full or locked.
    public static bool TryWrite(string path, Action<Stream> write)
    {
        var draft = $"{path}.{Guid.NewGuid():n}";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            try
            {
                using (var file = File.Create(draft)) write(file);
                File.Move(draft, path, overwrite: true);
                // Whoever was killed while writing the same file has left a draft. Not deleted before, since another
                // game may be writing it still.
                foreach (var left in Directory.GetFiles(Path.GetDirectoryName(path)!, $"{Path.GetFileName(path)}.*"))
                    if (left != path) File.Delete(left);
            }
            finally { File.Delete(draft); }
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { return false; }
    }

    /// For what is too large for memory while it is being made. It is gone as soon as it is closed, even if the game is killed.
    /// The last space on a disk is left to the player's progress.
    public static Stream OpenNameless(string folder)
    {
        if (new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace < SpaceForProgress) return new MemoryStream();
        var path = Path.Combine(folder, $"{Guid.NewGuid():n}");
        var file = new FileStream(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.Delete);
        File.Delete(path);
        return file;
    }
}
