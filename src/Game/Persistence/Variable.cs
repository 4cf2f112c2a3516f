using System.Globalization;

namespace Tolvane.Persistence;

/// <summary>A named text that the story and the shops use as a flag or a counter. `HasValueOf` and `CompareTo` ignore the names.</summary>
public record struct Variable(string? name, string? value)
{
    // Fields and not properties, because exported data contains their names.
    public string? name = name;
    public string? value = value;

    public readonly VariableChange ToVariableChange() => new(name!, value!, VariableChange.ChangeType.OVERRIDE, saveChanges: true);

    public readonly bool HasValueOf(Variable other) => Trimmed(value) == Trimmed(other.value);
    public readonly int CompareTo(Variable other) => Number(value).CompareTo(Number(other.value));

    public static bool operator <(Variable a, Variable b) => a.CompareTo(b) < 0;
    public static bool operator >(Variable a, Variable b) => a.CompareTo(b) > 0;
    public static bool operator <=(Variable a, Variable b) => a.CompareTo(b) <= 0;
    public static bool operator >=(Variable a, Variable b) => a.CompareTo(b) >= 0;

    public static Variable operator +(Variable a, Variable b) =>
        new(a.name, unchecked(Number(a.value) + Number(b.value)).ToString(CultureInfo.InvariantCulture));

    static string Trimmed(string? text) => (text ?? "").Trim().ToLowerInvariant();

    /// <summary>Returns the text as a number. Text that is not a whole number counts as 0.</summary>
    static int Number(string? text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
}

public readonly record struct VariableChange(string name, string value, VariableChange.ChangeType changeType, bool saveChanges)
{
    public enum ChangeType { OVERRIDE, ADDITIVE }

    public Variable ToVariable() => new(name, value);
}
