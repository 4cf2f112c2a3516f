using Tolvane.Engine;

namespace Tolvane.Tests;

static class Finding
{
    /// For a single look: a loop over frames keeps a list of its own.
    public static List<T> All<T>(this App app) where T : class
    {
        var all = new List<T>();
        app.FindAll(all);
        return all;
    }
}
