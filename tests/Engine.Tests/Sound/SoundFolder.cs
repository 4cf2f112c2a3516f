namespace Tolvane.Engine.Tests.Sound;

/// A folder of sound files for one test.
sealed class SoundFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("sounds").FullName;

    public SoundFolder With(string file, string text)
    {
        var path = System.IO.Path.Combine(Path, file);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return this;
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
