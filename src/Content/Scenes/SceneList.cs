using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Core.Wiring;
using Tolvane.Engine;

namespace Tolvane.Content.Scenes;

/// Every scene there is, by the name that the game and the command line know it by.
public static class SceneList
{
    public const string First = GlobalConstants.SCENE_NAME_INITIALIZATION;

    public static void Register(App app)
    {
        app.Interface.Translate = LocalizationTermConstants.GetLocalized;
        Locator.Default.SetService(new GenericModelContainer());
        app.Scenes.Register(First, Boot.Build);
        app.Scenes.Register("Simple Initialization", Boot.BuildSimple);
        app.Scenes.Register("Container", Boot.Container);
        app.Scenes.Register(GlobalConstants.SCENE_NAME_TITLESCREEN, TitleScreen.Build);
        Stages.StageScenes.Register(app);
        app.Scenes.Register("training", Training.Build);
        foreach (var leader in (string[])["divuz", "viraz"]) app.Scenes.Register($"training-{leader}", () => Training.Build(leader));
        app.Scenes.Register("showroom", Showroom.Build);
        app.Scenes.Register("gallery", GalleryScene.Build);
        app.Scenes.Register("widgets", Widgets.Build);
        app.Scenes.Register("playground", Playground.Build);
        Gauntlet.Register(app);
        app.Scenes.Register("yard", Yard.Build);
    }
}
