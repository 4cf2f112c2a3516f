namespace Tolvane.Engine.Storage;

/// Writes files that can be made again.
public static class CacheFile
{
    /// To a draft that is renamed when it is complete, since the game may end at any moment. What that leaves is removed by the next
    /// draft. False when the disk is full or locked.
    public static bool TryWrite(string path, Action<Stream> write)
    {
        var folder = Path.GetDirectoryName(path)!;
        var draft = $"{path}.{Guid.NewGuid():n}";
        try
        {
            Directory.CreateDirectory(folder);
            foreach (var left in Directory.GetFiles(folder, $"{Path.GetFileName(path)}.*"))
                if (left != path) File.Delete(left);
            try
            {
                using (var file = File.Create(draft)) write(file);
                File.Move(draft, path, overwrite: true);
            }
            finally { File.Delete(draft); }
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { return false; }
    }

    /// For what is too large for memory while it is being made. It is gone as soon as it is closed, even if the game is killed.
    public static Stream OpenNameless(string folder)
    {
        var path = Path.Combine(folder, $"{Guid.NewGuid():n}");
        var file = new FileStream(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.Delete);
        File.Delete(path);
        return file;
    }
}
