using System.Numerics;
using Tolvane.Content.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Core;
using Tolvane.Core.GameEventSystem;
using Tolvane.Engine;
using Tolvane.Engine.Backdrops;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Content.Overworld;

/// Where a battle is chosen: who leads the team, how hard it shall be, and the chapter's stages with their stars.
static class StageMap
{
    public static IEnumerable<SceneNode> Build()
    {
        // Who has been here begins here from now on.
        PlayerPrefs.SetInt(GlobalConstants.PLAYER_PREFS_FTUX, 1);
        var guide = new MapGuide();
        var stages = App.Current.State<Catalogue>().Chapters[0].stages;
        guide.boards = [StageBoard.Build(stages, StageInfo.Difficulty.EASY), StageBoard.Build(stages, StageInfo.Difficulty.HARD)];
        if (GameManager.instance is { } game)
        {
            Team.Restore();
            guide.isHard = game.stageDifficulty == StageInfo.Difficulty.HARD;
        }
        yield return new("camera") { Position = Backdrop.FirstView + new Vector2(22, 0), Components = { new Camera() } };
        yield return Scenery.Back("night-street");
        yield return Scenery.Music("menu");
        yield return new("old deeds") { Components = { new RetroActiveEventManager { _eventsConfig = OldDeeds() } } };
        var header = Ui.Header("HIDEOUT", static () => SceneLoaderMain.instance.LoadSceneAsync(GlobalConstants.SCENE_NAME_TITLESCREEN,
            LoadSceneMode.Single, unload: true), Ui.Pill("gold", Inventory.instance?.coinsX ?? 0),
            Ui.Pill("gems", Inventory.instance?.gemsX ?? 0), new("room for the gear") { Rect = Ui.Sized(54, 42) });
        header.FindChild("back")!.Components.Add(new BackButtonHandler());
        var map = new SceneNode("map")
        {
            Components = { new Canvas(), guide },
            Children =
            {
                new("shade") { Rect = UiRect.Fill(), Components = { new Shade { color = Color.Parse("#120a2460"),
                    catchesTouches = false } } },
                TeamCorner.Build(),
                Difficulties(guide),
                guide.boards[0], guide.boards[1], header,
            },
        };
        SettingsPanel.AddTo(map, Ui.Pin(1, 1, -14, -6, 58, 52));
        yield return map;
    }

    /// For quests that came after them.
    static RetroActiveEventConfig[] OldDeeds() =>
    [
        new CompleteAreaEvent { _area = new() { refChapterInfo = App.Current.State<Catalogue>().Chapters[0] } },
        new ReachLevelBrawlerEvent { _characterSelectData = App.Current.State<Roster>().Teyan },
    ];

    static SceneNode Difficulties(MapGuide guide)
    {
        var group = new ToggleGroup();
        var easy = Ui.Tab("EASY", group, !guide.isHard, isOn => { if (isOn) guide.Show(isHard: false); }, 190, 54);
        var hard = Ui.Tab("HARD", group, guide.isHard, isOn => { if (isOn) guide.Show(isHard: true); }, 190, 54, "skull");
        guide.tabs = [easy.Get<Toggle>(), hard.Get<Toggle>()];
        var stars = Ui.Title("", 30, Across.Right, Look.Gold);
        stars.Rect = Ui.Sized(190, 54);
        guide.stars = stars.Get<Text>();
        guide.stars.outline = Look.Ink;
        return new("difficulties")
        {
            Rect = Ui.Pin(1, 1, -24, -84, StageBoard.Width, 54),
            Components = { group, new Row { alignment = new(0, 0.5f), gap = new(8, 0) },
                new UprightRect { upright = Ui.Pin(0.5f, 0, 0, StageBoard.Height + 44, StageBoard.Width, 54) } },
            Children = { easy, hard, stars, Ui.Sign("star", 42) },
        };
    }
}
