using System.Numerics;
using Tolvane.Content.Brawlers;
using Tolvane.Content.DevScenes;
using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Core.Startup;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Backdrops;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Menus;

namespace Tolvane.Content.Startup;

/// A roof above the burning evening town, somebody who waits for a fight, and the name of the game.
static class TitleScreen
{
    public const string Place = "title";

    public static IEnumerable<SceneNode> Build()
    {
        yield return new("camera") { Position = Backdrop.FirstView, Components = { new Camera(), new TitleView() } };
        yield return Scenery.Back(Place, seesFights: false);
        yield return Scenery.Front(Place, seesFights: false);
        foreach (var fighter in Cast()) yield return fighter;
        yield return Scenery.Music("title");

        var first = App.Current.State<Stages.Catalogue>().First;
        var canvas = new Canvas { Enabled = false };
        var drawings = new DrawingsInit();
        var version = new Text { Face = Face.Text, Size = 15, across = Across.Right, color = Look.Words.Fade(0.7f), outline = Look.Ink };
        var connect = Ui.Button("CONNECT", Look.QuietTone, static () => TitleScreenManager.instance?.TryShowConnectPanel(), 190, 52);
        connect.Rect = Ui.Pin(1, 1, -88, -18, 190, 52);
        connect.IsActive = false;
        var go = Ui.OnEnter(Ui.Button("CONTINUE", Look.GoldTone, static () => TitleScreenManager.instance?.Continue(), 320, 84));
        go.Rect = Spot(0.715f, 0, 0, 118, 320, 84);
        go.Components.Add(new UprightRect { upright = Spot(0.5f, 0, 0, 110, 380, 96) });
        var title = new SceneNode("title")
        {
            Components =
            {
                canvas,
                new TitleScreenInit { _titleScreen = canvas },
                new TitleScreenManager
                {
                    loadSceneDelay = 0.6f, connectButton = connect, versionText = version,
                    ftuxStageInfo = first, firstLevelStageInfo = first, firstCharData = Team.First()[0],
                },
                new SceneCore { _initializers = [drawings] },
            },
            Children =
            {
                new("Drawings") { Components = { drawings } },
                Name(),
                go,
                connect,
                new("version") { Rect = Ui.Pin(1, 0, -16, 10, 200, 22), Components = { version } },
            },
        };
        SettingsPanel.AddTo(title, Ui.Pin(1, 1, -20, -18, 58, 52));
        yield return title;
    }

    public static SceneNode[] Cast() => [Fighter("teyan", 2.7f, -0.1f, 2.1f), Fighter("divuz", 1.2f, 0.02f, 1.85f), Fighter("viraz", 4.05f, 0.03f, 1.8f)];

    static SceneNode Fighter(string figure, float x, float y, float size) => new(figure)
    {
        Position = new(x, y),
        Depth = y,
        Scale = new(size),
        Components = { new PuppetRenderer { figure = figure, detail = 2 }, new ClipLoop { clips = "idle" } },
    };

    static SceneNode Name() => new("name")
    {
        Rect = Spot(0.722f, 0.5f, 0, 64, 670, 200),
        Components =
        {
            new Logo(),
            new UprightRect { upright = Spot(0.5f, 1, 0, -190, 680, 200) },
        },
    };

    static UiRect Spot(float anchorX, float anchorY, float x, float y, float width, float height) => new()
    {
        Anchor = new(anchorX, anchorY),
        AnchoredPosition = new(x, y),
        SizeDelta = new(width, height),
    };
}

/// Turns to the fighter where the window is too narrow for the whole roof.
sealed class TitleView : Component
{
    protected override void Awake()
    {
        Look();
        App.Screen.Resized += Look;
    }

    protected override void OnDestroy() => App.Screen.Resized -= Look;

    void Look()
    {
        Node.Position = App.Screen.IsUpright ? new Vector2(2.75f, 2.4f) : Backdrop.FirstView;
        Get<Camera>().orthographicSize = App.Screen.IsUpright ? 3.45f : 3;
    }
}
