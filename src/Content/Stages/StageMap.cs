using Tolvane.Content.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Core;
using Tolvane.Core.GameEventSystem;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Engine.Settings;
using Tolvane.Engine.Sound;
using Tolvane.Persistence;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// Where a battle is chosen: the chapter's stages with their stars, and who leads the team.
static class StageMap
{
    public static IEnumerable<SceneNode> Build()
    {
        // Who has been here begins here from now on.
        PlayerPrefs.SetInt(GlobalConstants.PLAYER_PREFS_FTUX, 1);
        if (GameManager.instance is { } game) Team.Lead(Team.Everybody[game.LoadCharacterLoadout()]);
        yield return new("camera") { Position = Setting.FirstView + new System.Numerics.Vector2(22, 0), Components = { new Camera() } };
        yield return new("back") { Components = { new SettingRenderer { setting = "night-street", SortingLayer = -10 } } };
        yield return new("music")
        {
            Components =
            {
                new SoundSource { Clip = App.Current.Sounds["menu"], Loops = true, playsWhenEnabled = true },
                new TaggedAudioSource { audioType = AudioType.BGM },
            },
        };
        yield return new("old deeds") { Components = { new RetroActiveEventManager { _eventsConfig = OldDeeds() } } };
        var stages = new SceneNode("stages")
        {
            Rect = new() { AnchoredPosition = new(0, 62), SizeDelta = new(1200, 230) },
            Components = { new Grid { cell = new(200, 220), gap = new(16, 18), alignment = new(0.5f) },
                new UprightRect { upright = new() { AnchoredPosition = new(0, 90), SizeDelta = new(680, 480) } } },
        };
        foreach (var stage in App.Current.State<Catalogue>().Chapters[0].stages) stages.Children.Add(Card(stage));
        var team = new SceneNode("team") { Rect = Kit.Pin(0.5f, 0, 0, 30, 700, 190),
            Components = { new Row { alignment = new(0.5f), gap = new(14, 0) } } };
        var group = new ToggleGroup();
        foreach (var brawler in Team.Everybody) team.Children.Add(Face(brawler, group));
        var map = new SceneNode("map")
        {
            Components = { new Canvas(), group },
            Children =
            {
                new("shade") { Rect = UiRect.Fill(), Components = { new Shade { color = Color.Parse("#120a2480"),
                    catchesTouches = false } } },
                Kit.Header("HIDEOUT", static () => SceneLoaderMain.instance.LoadSceneAsync(GlobalConstants.SCENE_NAME_TITLESCREEN,
                    LoadSceneMode.Single, unload: true), Kit.Pill("gold", Inventory.instance?.coinsX ?? 0),
                    Kit.Pill("gems", Inventory.instance?.gemsX ?? 0)),
                stages, team,
            },
        };
        SettingsPanel.AddTo(map, Kit.Pin(1, 0, -18, 18, 58, 52));
        yield return map;
    }

    /// For quests that came after them.
    static RetroActiveEventConfig[] OldDeeds() =>
    [
        new CompleteAreaEvent { _area = new() { refChapterInfo = App.Current.State<Catalogue>().Chapters[0] } },
        new ReachLevelBrawlerEvent { _characterSelectData = App.Current.State<Roster>().Teyan },
    ];

    static SceneNode Card(StageInfo stage)
    {
        var progress = stage.GetModel(new())!;
        var sign = progress.IsUnlocked ? Kit.Sign(stage == stage.GetChapterInfo()?.GetLastStage() ? "skull" : "brawlers", 74)
            : Kit.Sign("lock", 64);
        var tone = !progress.IsUnlocked ? Look.QuietTone : progress.IsEasyDone ? Look.TealTone : Look.HotTone;
        var card = Kit.Card(sign, stage.id, tone, progress.EasyData.CountStar(), 3, () => Begin(stage), 200, 220);
        card.Get<Button>().Interactable = progress.IsUnlocked;
        return card;
    }

    static void Begin(StageInfo stage)
    {
        GameManager.SetSelectedStageInfo(stage, StageInfo.Difficulty.EASY);
        StageLevelInfo.PlaySelected();
    }

    static SceneNode Face(CharacterSelectData brawler, ToggleGroup group)
    {
        var isLeading = GameManager.instance?.GetSelectedCharacterData() == brawler;
        var tab = Kit.Tab(brawler.data.characterName, group, isLeading, isOn => { if (isOn) Team.Lead(brawler); }, 200, 60);
        tab.Children.Add(new("face")
        {
            Rect = new() { Anchor = new(0.5f, 1), Pivot = new(0.5f, 0), AnchoredPosition = new(6, -4), SizeDelta = new(150, 110) },
            Components = { new FigureImage { figure = brawler.figure, focus = "head", zoom = 0.9f, isFramed = true, slant = 20,
                headroom = 14, catchesTouches = false } },
        });
        return tab;
    }
}
