namespace Tolvane.Engine.Tests.Puppets;

/// <summary>A temporary folder with one figure, "things/stick".</summary>
sealed class WrittenFigure : TemporaryFolder
{
    public const string Stick = "<svg><g id='hips' transform='translate(0 -100)'/></svg>";

    public WrittenFigure(string drawing, string clips) => With("things/stick.svg", drawing).With("things/stick.clips", clips);
}
