using Tolvane.Content.Brawlers;
using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// The scenes of a battle: the stages by their numbers, and the screens that open with them.
static class StageScenes
{
    /// A scene that is opened by itself gets what the start-up would have made, and then begins like any other.
    public static IEnumerable<SceneNode> Starter(StageStarter starter, params IEnumerable<string> team)
    {
        yield return Shell.LoadingOverlay();
        yield return Shell.Toast();
        yield return new("settings") { Components = { Tuning.Build() } };
        yield return new("brawlers") { Components = { Team.CreateManager() } };
        yield return new("catalogue") { Components = { App.Current.State<Catalogue>().CreateManager() } };
        yield return new("inventory") { Components = { App.Current.State<Catalogue>().CreateInventory() } };
        yield return new("game") { Components = { new GameManager { selectedCharactersData = Team.Of(team) } } };
        yield return new("start") { Components = { starter } };
    }
}

/// Chooses a stage as a menu would, or opens the map.
sealed class StageStarter : Component
{
    public string? stage;
    public StageInfo.Difficulty difficulty;

    protected override void Start()
    {
        if (stage == null)
        {
            SceneLoaderMain.instance.LoadSceneAsync(GlobalConstants.SCENE_NAME_OVERWORLD, LoadSceneMode.Single, unload: true);
            return;
        }
        GameManager.SetSelectedStageInfo(App.State<Catalogue>().Find(stage), difficulty);
        StageLevelInfo.PlaySelected();
    }
}
