using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Menus;

namespace Tolvane.Stages;

/// One difficulty of a stage.
public sealed record StageLevelInfo
{
    public int level;
    public string? stageSceneName;

    /// From a menu into battle: the chosen brawler's package first, then the scenes.
    public void Play()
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
