using Tolvane.Engine;

namespace Tolvane.Progression.Skills;

/// <summary>One kind of value that a skill has, such as its damage, with the name and the icon for the screens.</summary>
public sealed class SkillStat : Asset
{
    public SkillData.StatName _statName;
    public string _overrideName = "";
    public string _statIcon = "";

    public override string ToString() => _overrideName.Length > 0 ? _overrideName : _statName.ToString().Replace('_', ' ');
}
