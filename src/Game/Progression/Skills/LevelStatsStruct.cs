using System.Globalization;

namespace Tolvane.Progression.Skills;

/// <summary>One line of text that defines a stat of a skill: the stat's name, then a value for each level, separated by commas.</summary>
public readonly struct LevelStatsStruct
{
    public readonly string _statName;
    public readonly float[] _values;

    public LevelStatsStruct(string csvLine)
    {
        var fields = csvLine.Split(',');
        _statName = fields[0];
        _values = [.. fields.Skip(1).Select(static field => float.Parse(field, CultureInfo.InvariantCulture))];
    }
}
