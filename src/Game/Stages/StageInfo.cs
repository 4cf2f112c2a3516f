using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Menus;

namespace Tolvane.Stages;

/// One stage of the catalogue.
public sealed class StageInfo : Asset
{
    public enum Difficulty { EASY, MEDIUM, HARD }

    public int chapterNumber = 1, stageNumber = 1;
    public bool isTutorial;
    public StageLevelInfo easyLevel, mediumLevel, hardLevel;

    /// Nothing for the middle one, which no menu offers.
    public StageLevelInfo GetLevelInfoOfDifficulty(Difficulty difficulty) => difficulty switch
    {
        Difficulty.EASY => easyLevel,
        Difficulty.HARD => hardLevel,
        _ => default,
    };
}

/// One difficulty of a stage.
public record struct StageLevelInfo
{
    public int level;
    public string? stageSceneName;

    /// From a menu into battle: the chosen brawler's package first, then the scenes.
    public readonly void Play()
    {
        LoadingScreen.Show(1);
        var sceneName = stageSceneName ?? "";
        if (GameManager.instance?.GetSelectedCharacterData() is { } brawler) brawler.LoadPackageAsset(() => LoadScenes(sceneName));
        else LoadScenes(sceneName);
    }

    static void LoadScenes(string stageSceneName)
    {
        string[] battle =
        [
            GlobalConstants.SCENE_NAME_BATTLE_SCREEN, GlobalConstants.SCENE_NAME_VICTORY_SCREEN, GlobalConstants.SCENE_NAME_GAME_OVER,
        ];
        SceneLoaderMain.instance.LoadSceneAsync([stageSceneName, .. battle.Where(App.Current.Scenes.Exists)], LoadSceneMode.Additive, unload: true);
    }
}

/// Marks that a stage was just completed, for what greets the player afterwards.
public static class StageFlagControl
{
    public static void DeleteStageCompletedFlag()
    {
        Persistence.PlayerPrefs.DeleteKey(GlobalConstants.STAGE_COMPLETED_FLAG_KEY);
        Persistence.PlayerPrefs.DeleteKey(GlobalConstants.FIRST_CLEAR_FLAG_KEY);
    }
}
