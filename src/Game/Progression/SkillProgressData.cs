namespace Tolvane.Progression;

/// The saved record of one skill.
public sealed class SkillProgressData
{
    public string id = "";
    public int level = 1;
}
