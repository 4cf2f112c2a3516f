using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Progression;

/// A skill that grows: a row of values for each of its levels.
public sealed class SkillData : Asset
{
    public enum StatName { DAMAGE, STAMINA_COST, COOLDOWN }

    public string id = "";
    public int level = 1;
    public int durationArmor;
    public AttackHitValues? attackHitValues;
    public Dictionary<StatName, float>[] rows = [];

    public void LoadLevel() => level = DataManager.LoadSkillData(id).level;

    public float GetStatValue(StatName stat) =>
        rows.Length == 0 ? 0 : rows[Math.Clamp(level - 1, 0, rows.Length - 1)].GetValueOrDefault(stat);
}

/// What is stored of a skill.
public sealed class SkillProgressData
{
    public string id = "";
    public int level = 1;
}
