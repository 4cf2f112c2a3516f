using Tolvane.Engine;

namespace Tolvane.Tests;

static class AppExtensions
{
    /// <summary>Returns all objects of a type in a new list. Code that runs in every frame should reuse a list of its own instead.</summary>
    public static List<T> All<T>(this App app) where T : class
    {
        var all = new List<T>();
        app.FindAll(all);
        return all;
    }
}
