using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Persistence.Cloud;
using Tolvane.Quests;
using Tolvane.Services;

namespace Tolvane.Progression;

/// Unlock, level-up and cap-up. Each has a check, a payment and a step, which a screen calls in this order.
public sealed partial class CharacterSelectData
{
    const float ToastSeconds = 1;

    public int LevelUpGoldCost => Costs.levelUpCostGrowthCurve.GetLevelValue(data.currentLevel);
    public int LevelUpCapsCost => Costs.capsCostCurve.GetLevelValue(data.currentLevel);
    public int CapUpOrbCost => Costs.orbCostCurve.GetLevelValue(data.currentLevelCap);
    public int CapUpMaxOrbCost => Costs.capUpCostGrowthCurve.GetLevelValue(data.currentLevelCap);

    static ProgressionCosts Costs => CharacterManager.instance.costs;
    static Inventory Owned => Inventory.Instance;

    bool HasCapUpOrbs => Owned.HasItem(orb, CapUpOrbCost) && Owned.HasItem(Costs.MaxOrb, CapUpMaxOrbCost);

    public bool IsMaxLevel() => data.currentLevel >= CharacterManager.instance.levelCap;
    public bool IsMaxCap() => data.currentLevelCap >= CharacterManager.instance.levelCap;
    public bool HasNotif() => CanUnlock(showNotif: false) || CanLevelUp(showNotif: false) || CanCapUp(showNotif: false);

    public bool CanUnlock(bool showNotif) => !data.unlocked && CanAfford(unlockCapsRequirement, unlockCoinsRequirement, showNotif);

    /// A brawler at its own cap is refused without a toast: it needs a cap-up.
    public bool CanLevelUp(bool showNotif)
    {
        if (!data.unlocked) return false;
        if (IsMaxLevel()) return Refuse(LocalizationTermConstants.LEVEL_CAP_REACHED, showNotif);
        return CanAfford(LevelUpCapsCost, LevelUpGoldCost, showNotif) && data.currentLevel < data.currentLevelCap;
    }

    /// The level need not have reached the cap.
    public bool CanCapUp(bool showNotif)
    {
        if (!data.unlocked) return false;
        if (IsMaxCap()) return Refuse(LocalizationTermConstants.LEVEL_CAP_REACHED, showNotif);
        return HasCapUpOrbs || Refuse(LocalizationTermConstants.NOT_ENOUGH_ORBS, showNotif);
    }

    public bool ConsumeUnlockCost()
    {
        if (Owned.coinsX < unlockCoinsRequirement) return false;
        Owned.ConsumeCoin(unlockCoinsRequirement);
        return true;
    }

    public bool ConsumeLevelUpCost()
    {
        if (!CanAfford(LevelUpCapsCost, LevelUpGoldCost, showNotif: false)) return false;
        Analytics.SpendGold(LevelUpGoldCost, "character_level_up");
        Owned.AddItem(caps, -LevelUpCapsCost);
        Owned.ConsumeCoin(LevelUpGoldCost);
        return true;
    }

    public bool ConsumeCapUpCost()
    {
        if (!HasCapUpOrbs) return false;
        Owned.AddItem(orb, -CapUpOrbCost);
        Owned.AddItem(Costs.MaxOrb, -CapUpMaxOrbCost);
        return true;
    }

    /// An earlier level is not kept.
    public void Unlock()
    {
        Analytics.CharacterUnlock(this);
        AchievementManager.CharacterUnlock(characterGlobalData.characterName);
        SetUnlocked(true);
    }

    public void Lock() => SetUnlocked(false);

    public void LevelUp() => ChangeLevel(data.currentLevel + 1, isEarned: true);
    public void SetLevel(int newLevel) => ChangeLevel(newLevel, isEarned: false);

    public void CapUp()
    {
        data.currentLevelCap += GlobalConstants.PER_CAP_UP_INCREASE;
        Save();
        Analytics.CharacterCapUp(this);
        CharacterManager.CheckBrawlerNotif();
    }

    void SetUnlocked(bool unlocked)
    {
        Reset(unlocked);
        UpdateModelLock();
        Save();
        CharacterManager.CheckBrawlerNotif();
    }

    void ChangeLevel(int level, bool isEarned)
    {
        data.currentLevel = level;
        UpdateModelLevel();
        if (data.characterName == "Teyan") QuestEvents.Reach(DailyQuestManager.QuestEvent.REACH_LEVEL_TEYAN, level);
        QuestEvents.Reach(DailyQuestManager.QuestEvent.REACH_LEVEL, level);
        Save();
        if (isEarned) Analytics.CharacterLevelUp(this);
        AchievementManager.LevelUp(characterGlobalData.characterName, level);
        QuestEvents.Add(DailyQuestManager.QuestEvent.LEVEL_UP_CHARACTER);
        CharacterManager.CheckBrawlerNotif();
    }

    void Save()
    {
        DataManager.SaveCharacterData(data.id, data);
        AutoSave.SaveCharacter(data.id);
    }

    bool CanAfford(int capsCost, int goldCost, bool showNotif)
    {
        if (!Owned.HasItem(caps, capsCost)) return Refuse(LocalizationTermConstants.NOT_ENOUGH_CAPS, showNotif);
        return Owned.coinsX >= goldCost || Refuse(LocalizationTermConstants.NOT_ENOUGH_GOLD, showNotif);
    }

    static bool Refuse(string term, bool showNotif)
    {
        if (showNotif) Notif.Show(LocalizationTermConstants.GetLocalized(term), ToastSeconds);
        return false;
    }
}
