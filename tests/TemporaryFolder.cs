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

    public App Play() => new(new() { DataFolder = Path });

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
