using Tolvane.Engine;

namespace Tolvane.Progression.Skills;

/// <summary>All skill stats, so that they can be found by their names.</summary>
public sealed class StatsContainer : Asset
{
    public SkillStat[] _skillStats = [];

    public SkillStat? GetStat(string statName) => Array.Find(_skillStats, stat => stat._statName.ToString() == statName);
}
