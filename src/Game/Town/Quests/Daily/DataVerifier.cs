using Tolvane.Core;
using Tolvane.Persistence;

namespace Tolvane.Town.Quests;

/// <summary>Converts quest progress that an early version of the game saved in another format. This is done only once.</summary>
public static class DataVerifier
{
    const string VersionKey = "DAILY_QUEST_DATA_VERSION";
    const string CurrentVersion = "1.0";

    public static void VerifyDailyQuestData()
    {
        if (PlayerPrefs.GetString(VersionKey, "none") == CurrentVersion) return;
        DailyQuestData.ConvertOldData();
        PlayerPrefs.SetString(VersionKey, CurrentVersion);
    }

    // Not used by the game itself

    public static void DeleteDailyQuestDataVersion() => PlayerPrefs.DeleteKey(VersionKey);
}

public static class DailyQuestData
{
    const int PermanentQuests = 3, FirstSlot = 6, FirstId = 3;

    /// <summary>
    /// Saves the progress of the permanent quests by id, because early versions saved it by slot. Keeps the progress that an id already has.
    /// </summary>
    public static void ConvertOldData()
    {
        for (var i = 0; i < PermanentQuests; i++)
        {
            var record = DataManager.GetDailyQuestProgress(FirstSlot + i);
            if (record.currentValue <= 0) continue;
            record.id = FirstId + i;
            if (DataManager.GetDailyQuestProgressById(record.id).currentValue <= 0) DataManager.SaveDailyQuestProgressById(record.id, record);
        }
    }
}
