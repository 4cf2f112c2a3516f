namespace Tolvane.Engine;

public static class KnownNames
{
    /// For a name that somebody typed: an unknown one is refused with those that exist.
    public static void Check(string what, string name, IEnumerable<string> known)
    {
        if (!known.Contains(name)) throw new FormatException($"there is no {what} '{name}'; there are: {string.Join(", ", known)}");
    }
}
