namespace Tolvane.Desktop.Tests.Art;

sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("art").FullName;

    public void Dispose() => Directory.Delete(Path, true);
}
