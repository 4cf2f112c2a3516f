using Tolvane.Engine;

namespace Tolvane.Tests;

/// A fresh folder that is gone after the test.
public class TemporaryFolder : IDisposable
{
    /// In memory where the system offers it: a thousand damaged stores would wait for the disk most of the time.
    static readonly string Home = Directory.Exists("/dev/shm") ? "/dev/shm" : System.IO.Path.GetTempPath();

    public string Path { get; } = Directory.CreateDirectory(System.IO.Path.Combine(Home, $"tolvane-{Guid.NewGuid():n}")).FullName;

    public string File(string name) => System.IO.Path.Combine(Path, name);

    public TemporaryFolder With(string file, string text)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(File(file))!);
        System.IO.File.WriteAllText(File(file), text);
        return this;
    }

    /// What a game that plays in `folder` would leave there if it were killed now.
    public void CopyFrom(string folder, string pattern = "*")
    {
        foreach (var file in Directory.GetFiles(folder, pattern, SearchOption.AllDirectories).Where(static file => !file.EndsWith("in-use")))
        {
            var target = File(System.IO.Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(target)!);
            System.IO.File.Copy(file, target, overwrite: true);
        }
    }

    public App Play() => new(new() { DataFolder = Path });

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
