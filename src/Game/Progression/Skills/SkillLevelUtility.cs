using Tolvane.Core.Helpers;

namespace Tolvane.Progression.Skills;

/// Compares the price of a skill's next level with the inventory, and pays it.
public static class SkillLevelUtility
{
    public static bool HasEnoughChips(SkillData skillData, out ItemAmountPair? shortage)
    {
        shortage = null;
        return !skillData.IsMaxLevel() && HasEnough(skillData.upgradeRequirement.GetChipRequirement(skillData.level + 1), out shortage);
    }

    public static bool HasEnoughGold(SkillData skillData, out ItemAmountPair? shortage)
    {
        shortage = null;
        return !skillData.IsMaxLevel() && HasEnough(skillData.upgradeRequirement.GetGoldRequirement(skillData.level + 1), out shortage);
    }

    /// The caller checks the balances first.
    public static bool ConsumeLevelRequirements(SkillData skillData)
    {
        var chips = skillData.upgradeRequirement.GetChipRequirement(skillData.level + 1);
        var gold = skillData.upgradeRequirement.GetGoldRequirement(skillData.level + 1);
        Inventory.Instance.AddItem(chips.inventoryItem, -chips.amount);
        Inventory.Instance.AddItem(gold.inventoryItem, -gold.amount);
        return true;
    }

    static bool HasEnough(ItemAmountPair price, out ItemAmountPair? shortage)
    {
        var missing = Saturating.Subtract(price.amount, Inventory.Instance.GetItemCount(price.inventoryItem));
        shortage = missing > 0 ? new(price.inventoryItem, missing) : null;
        return shortage == null;
    }
}
