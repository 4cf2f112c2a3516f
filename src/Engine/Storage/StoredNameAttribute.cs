using System.Reflection;

namespace Tolvane.Engine.Storage;

/// Pins the name under which a record type or one of its fields is stored, whatever the code calls it later.
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Field, Inherited = false)]
public sealed class StoredNameAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// For keys that begin with the name of a record type: a type without a pinned name would lose its records when it moves.
    public static string Of(Type type) => type.GetCustomAttribute<StoredNameAttribute>()?.Name
        ?? throw new InvalidOperationException($"{type} is stored under its name and needs a [StoredName]");
}
