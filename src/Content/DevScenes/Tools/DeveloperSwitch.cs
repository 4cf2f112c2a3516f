using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.DevTools;
using Tolvane.Engine;

namespace Tolvane.Content.DevScenes;

/// `--dev`. Until it is turned on, no developer panel is registered and there is no cheat menu, console or hot key.
public static class DeveloperSwitch
{
    public const string ListScene = "dev";

    /// After `GameStart.Register`.
    public static void TurnOn(App app)
    {
        if (app.Scenes.Exists(ListScene)) return;
        foreach (var panel in GameStart.Panels.Where(static panel => panel.IsForDevelopers)) app.Scenes.Register(panel.Name, panel.Scene.Build);
        app.Scenes.Register(GlobalConstants.SCENE_NAME_STAGE_INFO_SCREEN, static () => [OlderStagePanels.StageInfo()]);
        // At every scene, since a restart drops all lasting objects.
        app.Scenes.Opened += _ =>
        {
            if (GameManager.instance != null && app.Single<CheatMenu>() == null) app.Add(CheatPanels.Menu());
        };
    }
}
