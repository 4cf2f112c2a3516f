namespace Tolvane.Engine;

/// A line somebody wrote that cannot be read: names the place and what was expected there.
public sealed class ContentFault(string file, int line, string expected, Exception? cause = null)
    : FormatException($"{file}:{line}: {expected}", cause)
{
    public string File { get; } = file;
    public int Line { get; } = line;
}
