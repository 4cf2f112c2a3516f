using Tolvane.Content.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Progression;

namespace Tolvane.Content.Overworld;

/// The two who are ready to go, and whom to choose from.
static class TeamCorner
{
    const float FaceWidth = 168, FaceHeight = 142;

    public static SceneNode Build()
    {
        var (leader, second) = (Figure("leader", 1, 66, 0), Figure("second", 0.9f, -124, 32));
        var group = new ToggleGroup();
        var faces = new SceneNode("faces")
        {
            Rect = Ui.Pin(0, 0, 22, 22, 540, FaceHeight),
            Components = { group, new Row { alignment = new(0.5f, 0), gap = new(2, 0) },
                new UprightRect { upright = Ui.Pin(0.5f, 0, 0, StageBoard.Height + 116, 540, FaceHeight) } },
        };
        foreach (var brawler in Team.Owned) faces.Children.Add(Face(brawler, group, Show));
        Show();
        return new("team") { Rect = UiRect.Fill(), Children = { second, leader, faces } };

        void Show()
        {
            if (GameManager.instance?.selectedCharactersData is not [{ } first, var other, ..]) return;
            leader.Get<FigureImage>().figure = first.figure;
            second.IsActive = other != null;
            if (other != null) second.Get<FigureImage>().figure = other.figure;
        }
    }

    static SceneNode Figure(string name, float size, float x, float y) => new(name)
    {
        Rect = Ui.Pin(0, 0, 90 + x, 184 + y, 400, 450 * size),
        Components = { new FigureImage { catchesTouches = false }, new FillsHeight(),
            new UprightRect { upright = Ui.Pin(0.5f, 0, x, StageBoard.Height + 272 + y, 400, 345 * size) },
            new Entrance { slide = new(-500, 0) } },
    };

    static SceneNode Face(CharacterSelectData brawler, ToggleGroup group, Action show)
    {
        var isLeading = GameManager.instance?.GetSelectedCharacterData() == brawler;
        var tab = Ui.Tab(brawler.data.characterName, group, isLeading, Choose, FaceWidth, FaceHeight);
        tab.Get<Plate>().slant = 0.1f;
        var title = tab.FindChild("title")!;
        title.Rect = Ui.Pin(0, 0, 8, 4, FaceWidth - 30, 36);
        title.Get<Text>().Size = 24;
        tab.Children.Add(new("face")
        {
            Rect = Ui.Inside(12, 6, 12, 42),
            Components = { new FigureImage { figure = brawler.figure, focus = "head", zoom = 0.66f, isFramed = true, slant = 9,
                headroom = 24, catchesTouches = false } },
        });
        title.SetAsLastSibling();
        return tab;

        void Choose(bool isOn)
        {
            if (!isOn) return;
            Team.Lead(brawler);
            show();
        }
    }
}

/// A figure as tall as its element, whichever way the window stands.
sealed class FillsHeight : Component
{
    /// Drawing units from the soles to the highest hair.
    const float Tallest = 445;

    FigureImage image = null!;

    protected override void Awake() => image = Get<FigureImage>();
    protected override void Update() => image.zoom = Node.Rect!.Size.Y / Tallest;
}
