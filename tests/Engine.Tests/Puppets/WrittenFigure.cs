namespace Tolvane.Tests.Puppets;

/// A folder with one figure, "things/stick", for as long as a test runs.
sealed class WrittenFigure : IDisposable
{
    public const string Stick = "<svg><g id='hips' transform='translate(0 -100)'/></svg>";

    public WrittenFigure(string drawing, string clips)
    {
        Directory.CreateDirectory($"{Path}/things");
        File.WriteAllText($"{Path}/things/stick.svg", drawing);
        File.WriteAllText($"{Path}/things/stick.clips", clips);
    }

    public string Path { get; } = Directory.CreateTempSubdirectory("figure").FullName;

    public void Dispose() => Directory.Delete(Path, true);
}
