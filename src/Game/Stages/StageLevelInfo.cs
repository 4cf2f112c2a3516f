using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Progression;
using Tolvane.Stages.Screens;

namespace Tolvane.Stages;

/// One difficulty of a stage, and the way from a menu into it.
public record struct StageLevelInfo
{
    public int level;
    public string? stageSceneName;
    public ItemAmountPair? reward;

    /// Lent for this difficulty, at a level of its own.
    public CharacterSelectData? trialCharacter;
    public int trialCharacterLevel;

    public readonly bool HasTrialCharacter() => trialCharacter != null;

    public readonly CharacterSelectData? GetTrialCharacterData()
    {
        if (trialCharacter != null) trialCharacter.data.currentLevel = trialCharacterLevel;
        return trialCharacter;
    }

    /// The chosen brawler's package first, then the scenes of the battle, which open together.
    public readonly void Play()
    {
        LoadingScreen.Show(1);
        var sceneName = stageSceneName ?? "";
        if (GameManager.instance!.GetSelectedCharacterData() is { } brawler) brawler.LoadPackageAsset(() => OnLoaded(brawler, sceneName));
        else LoadScenes(sceneName);
    }

    static void OnLoaded(CharacterSelectData brawler, string sceneName)
    {
        if (brawler.packageReference?.Asset != null)
        {
            LoadScenes(sceneName);
            return;
        }
        App.Current.Log.Error($"the package of '{brawler.Name}' cannot be loaded");
        LoadingScreen.Close();
        Notif.Show(LocalizationTermConstants.GetLocalized("BRAWLER_MISSING"), 2);
    }

    /// Launches the stage and difficulty that the game manager holds.
    public static void PlaySelected()
    {
        var game = GameManager.instance!;
        game.selectedStageInfo?.GetLevelInfoOfDifficulty(game.stageDifficulty).Play();
    }

    static void LoadScenes(string stageSceneName)
    {
        var loader = SceneLoaderMain.instance;
        loader.OnLoadingDone += static () => BattleScreenUI.instance?.Init();
        loader.LoadSceneAsync([stageSceneName, GlobalConstants.SCENE_NAME_BATTLE_SCREEN, GlobalConstants.SCENE_NAME_VICTORY_SCREEN,
            GlobalConstants.SCENE_NAME_GAME_OVER],
            LoadSceneMode.Additive, unload: true);
    }
}
