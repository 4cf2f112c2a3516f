using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tolvane.Engine.Tests;

public sealed class HouseRulesTests
{
    /// Whatever changes belongs to the running game: a static value would leak from one game into the next.
    [Fact]
    public void No_static_field_ever_changes()
    {
        var changing =
            from type in typeof(App).Assembly.GetTypes()
            where !type.IsDefined(typeof(CompilerGeneratedAttribute))
            from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            where !field.IsInitOnly && !field.IsLiteral && !field.IsDefined(typeof(CompilerGeneratedAttribute))
            select $"{type}.{field.Name}";
        Assert.Empty(changing);
    }
}
