namespace Tolvane.Roguelite;

/// What a run's reward can improve.
public sealed class Perk
{
    public enum PerkType
    {
        BASIC_ATK, ATTACK_SPD, CHARGE_ATK, CHARGE_COST, CHARGE_CD, JUMP_ATK, JUMP_COST, JUMP_CD, JUGGLE_DMG, DODGE_COST, CRIT_CHNC,
        CRIT_DMG, COMBO_DMG, MAX_HP, HEAL,
    }
}
