using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Services;

/// Tells the makers how the game is played, one operation for each event.
public static class Analytics
{
    sealed class State
    {
        public string CurrentFtuxArea = "";
    }

    /// The part of the first stage that is being taught.
    public static string CurrentFtuxArea
    {
        get => App.Current.State<State>().CurrentFtuxArea;
        set => App.Current.State<State>().CurrentFtuxArea = value;
    }

    public static void TutorialStageComplete() => ReportLevel("LevelComplete", CurrentFtuxArea, StageInfo.Difficulty.EASY);
    public static void TutorialGameOver() => ReportLevel("LevelFail", CurrentFtuxArea, StageInfo.Difficulty.EASY);

    public static void StageComplete(int chapterNumber, int stageNumber, StageInfo.Difficulty difficulty) =>
        ReportLevel("LevelComplete", $"stage {chapterNumber}-{stageNumber}", difficulty);

    public static void StageGameOver(int chapterNumber, int stageNumber, StageInfo.Difficulty difficulty) =>
        ReportLevel("LevelFail", $"stage {chapterNumber}-{stageNumber}", difficulty);

    public static void TotalStageDodge(int count) => Report("total_stage_dodge", ("count", count));
    public static void EarnGold(int count, string source) => Report("earn_virtual_currency", ("count", count), ("source", source));
    public static void SpendGold(int count, string source) => Report("spend_virtual_currency", ("count", count), ("source", source));
    public static void TotalGold(int count) => Report("total_gold", ("count", count));
    public static void TotalGems(int count) => Report("total_gems", ("count", count));
    public static void CharacterUnlock(CharacterSelectData character) => Report("character_unlock", ("character", character.Name));
    public static void CharacterLevelUp(CharacterSelectData character) => Report("character_level_up", ("character", character.Name));
    public static void CharacterCapUp(CharacterSelectData character) => Report("character_cap_up", ("character", character.Name));
    public static void QuickLoot(InventoryItem item) => Report("quick_loot", ("item", item.Name));

    public static void BeatUpEnemy(Enemy enemy) =>
        Report("beat_up_enemy", ("type", enemy.element.ToString()), ("name", enemy.Node.Name), ("boss", enemy.bossData != null));

    public static void OnShareStageComplete(string stage) => Report("share_stage_complete", ("stageName", stage));

    static void ReportLevel(string name, string level, StageInfo.Difficulty difficulty) =>
        Report(name, ("name", level), ("difficulty", difficulty.ToString()));

    static void Report(string name, params (string Name, object Value)[] parameters) =>
        OutsideServices.Current.Analytics.Report(name, parameters);
}
