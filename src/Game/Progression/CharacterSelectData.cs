using Tolvane.Engine;

namespace Tolvane.Progression;

/// A brawler as the game knows it outside of battle.
public sealed class CharacterSelectData : Asset
{
    public SkillData? chargeSkill, jumpAtkSkill, burstSkill, airRecoverSkill, groundSkill;
}
