using System.Globalization;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Persistence;

/// Stages, chapters and what the end of a battle stores.
public static partial class DataManager
{
    static string StageKey(int chapter, int stage, bool isEvent) =>
        string.Create(CultureInfo.InvariantCulture, $"{STAGE_KEY}{(isEvent ? "E" : "")}{chapter}_{stage}");

    static string UnlockKey(int chapter) => string.Create(CultureInfo.InvariantCulture, $"{STAGE_KEY}{chapter}unlock");
    static string QuicklootKey(int chapter, int stage) => string.Create(CultureInfo.InvariantCulture, $"{QUICKLOOT_KEY}CD{chapter}_{stage}");

    public static StageSavedData GetStageData(int chapterNumber, int stageNumber, bool isEvent) =>
        Stored.LoadRecord(StageKey(chapterNumber, stageNumber, isEvent), new StageSavedData());

    public static void SaveStage(int chapterNumber, int stageNumber, bool isEvent, StageSavedData savedData) =>
        Stored.SaveRecord(StageKey(chapterNumber, stageNumber, isEvent), savedData);

    /// The first one always is.
    public static bool IsChapterUnlocked(int chapterNumber) => chapterNumber == 1 || PlayerPrefs.HasKey(UnlockKey(chapterNumber));
    public static void UnlockChapter(int chapterNumber) => Stored.SetFlag(UnlockKey(chapterNumber));
    public static void ResetChapter(int chapterNumber) => PlayerPrefs.DeleteKey(UnlockKey(chapterNumber));

    public static DateTime GetQuicklootEndCooldown(int chapterNum, int stageNum) => Stored.LoadDate(QuicklootKey(chapterNum, stageNum));
    public static void SaveQuicklootEndCooldown(DateTime end, int chapterNum, int stageNum) => Stored.SaveDate(QuicklootKey(chapterNum, stageNum), end);

    public static void SetReviveCount(int count)
    {
        PlayerPrefs.SetInt(REVIVE_KEY + "count", count);
        Stored.SaveDate(REVIVE_KEY + "lastRevive", Now);
    }

    public static void SaveGameOverAdWatchStart(DateTime time) => Stored.SaveDate(ADS_KEY + "GAMEOVER_START", time);
    public static DateTime GetGameOverAdWatchStart() => Stored.LoadDate(ADS_KEY + "GAMEOVER_START");
}
