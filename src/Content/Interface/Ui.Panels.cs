using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

public static partial class Ui
{
    /// The ground of a screen or a section.
    public static SceneNode Panel(float width, float height, params SceneNode[] content)
    {
        var panel = new SceneNode("panel")
        {
            Rect = Sized(width, height),
            Components = { new Plate { tone = Look.PanelTone, line = 3, edge = 7, slant = 0.06f } },
        };
        foreach (var node in content) panel.Children.Add(node);
        return panel;
    }

    /// One entry of a list: a sign, what it is, more about it, and room for a control at the right.
    public static SceneNode ListRow(string icon, string term, string about, SceneNode? control = null, float width = 420, float height = 76)
    {
        var sign = Sign(icon, height * 0.68f);
        sign.Rect = Pin(0, 0.5f, 20, 0, height * 0.68f, height * 0.68f);
        var room = control?.Rect!.Size.X + 26 ?? 18;
        var title = Title(term, height * 0.3f, Across.Left);
        title.Rect = Inside(height + 14, 7, room, height * 0.55f);
        var more = Words(about, height * 0.2f, color: Look.Quiet);
        more.Rect = Inside(height + 10, height * 0.49f, room, 9);
        var row = new SceneNode("row")
        {
            Rect = Sized(width, height),
            Components = { new Plate { tone = Tone.Of("#4a3876", "#41306a", "#3a2a5e", "#35265a"), line = 3, slant = 0.1f, catchesTouches = false } },
            Children = { sign, title, more },
        };
        if (control == null) return row;
        control.Rect = Pin(1, 0.5f, -18, 0, control.Rect!.Size.X, control.Rect.Size.Y);
        row.Children.Add(control);
        return row;
    }

    /// Something to choose: a picture or sign on its colour, its name, and its stars.
    public static SceneNode Card(SceneNode picture, string term, Tone tone, int stars = 0, int mostStars = 0, Action? onClick = null, float width = 132, float height = 168)
    {
        var node = Pressable(term, width, height, tone, new Button { onClick = onClick });
        node.Get<Plate>().slant = 0.1f;
        picture.Rect!.Anchor = new(0.5f, 0.64f);
        node.Children.Add(picture);
        var title = Title(term, 20);
        title.Rect = Inside(12, 0, 14, 0);
        node.Children.Add(new("name")
        {
            // As wide as the card is inside, at the height where the strip lies.
            Rect = Pin(0, 0, 4, 4, width - 8 - (height - 10 - 34) * 0.1f, 35),
            Components = { new Plate { tone = Tone.Flat("#1b102b"), slant = 0.1f, catchesTouches = false } },
            Children = { title },
        });
        if (mostStars > 0)
        {
            var row = new SceneNode("stars")
            {
                Rect = new() { Anchor = new(0.5f, 0), AnchoredPosition = new(-3, 50), SizeDelta = new(width - 24, 22) },
                Components = { new Row { alignment = new(0.5f), gap = new(-2, 0) } },
            };
            for (var i = 0; i < mostStars; i++) row.Children.Add(Sign(i < stars ? "star" : "starEmpty", 22));
            node.Children.Add(row);
        }
        node.Children[0].SetAsLastSibling();
        return node;
    }

    /// A question or message over everything: a shade that catches all touches, a plate with its title, and buttons below.
    /// Switch the node on to open it, and see Close.
    public static SceneNode PopUp(string title, string text, SceneNode[] buttons, Action? onClose = null, float width = 620, float height = 360)
    {
        var heading = Title(title, 40, color: Look.Words);
        heading.Rect = Inside(40, 0, 70, 6);
        heading.Get<Text>().lower = Look.Gold;
        var words = Words(text, 22, Across.Middle);
        words.Rect = Inside(60, 74, 60, 110);
        var row = new SceneNode("buttons")
        {
            Rect = new() { AnchorMin = Vector2.Zero, AnchorMax = new(1, 0), Pivot = new(0.5f, 0), AnchoredPosition = new(0, -14), SizeDelta = new(-40, 80) },
            Components = { new Row { alignment = new(0.5f), gap = new(16, 0) } },
        };
        foreach (var button in buttons) row.Children.Add(button);
        var plate = new SceneNode("plate")
        {
            Rect = Sized(width, height),
            Components = { new Plate { tone = Tone.Of("#33225a", "#2c1c4f", "#261745", "#20123a"), line = 5, edge = 9, slant = 0.06f }, new CanvasGroup(), new Entrance() },
            Children =
            {
                words,
                new("heading")
                {
                    Rect = new() { AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0.5f, 0.5f), AnchoredPosition = new(-6, -14), SizeDelta = new(-60, 68) },
                    Components = { new Plate { tone = Look.HotTone, line = 5, catchesTouches = false } },
                    Children = { heading },
                },
                row,
            },
        };
        if (onClose != null)
        {
            var close = IconButton("close", Look.QuietTone, onClose, 54);
            close.Rect = new() { Anchor = Vector2.One, AnchoredPosition = new(-30, -14), SizeDelta = new(60, 54) };
            plate.Children.Add(close);
        }
        return new("popUp")
        {
            Rect = UiRect.Fill(),
            Components = { new Shade() },
            Children = { plate },
        };
    }

    /// The plate goes first, its shade after it. Then both are ready to be opened again.
    public static void Close(SceneNode popUp)
    {
        var plate = popUp.FindChild("plate")!;
        plate.Get<Entrance>().Leave(() =>
        {
            popUp.IsActive = false;
            plate.IsActive = true;
        });
    }

    /// A short word that comes and goes by itself.
    public static SceneNode Toast(string term, string? icon = null)
    {
        var words = Title(term, 26);
        words.Rect = Inside(icon == null ? 30 : 76, 0, 30, 8);
        var toast = new SceneNode("toast")
        {
            Rect = Pin(0.5f, 1, 0, -HeaderHeight - 14, 460, 64),
            Components =
            {
                new UprightRect { upright = Pin(0.5f, 1, 0, -UprightHeaderHeight - 14, 460, 64) },
                new Plate { tone = Tone.Flat("#1b102b"), edge = 6, edgeColor = Look.Gold, catchesTouches = false },
                new CanvasGroup(),
                new Entrance { slide = new(0, 90) },
            },
            Children = { words },
        };
        if (icon != null)
        {
            var sign = Sign(icon, 44);
            sign.Rect = Pin(0, 0.5f, 24, 3, 44, 44);
            toast.Children.Add(sign);
        }
        return toast;
    }

    /// Covers everything while something is on its way. The bar is its only Gauge.
    public static SceneNode Loading(string term, string tip)
    {
        var title = Title(term, 54, Across.Right);
        title.Rect = Pin(1, 0, -56, 166, 560, 60);
        title.Get<Text>().lower = Look.Gold;
        var bar = Bar(Look.GoldTone, 0, 560, 30);
        bar.Rect = Pin(1, 0, -50, 120, 560, 30);
        var words = Words(tip, 20, Across.Right, Look.Quiet);
        words.Rect = Pin(1, 0, -56, 44, 560, 62);
        return new("loading")
        {
            Rect = UiRect.Fill(),
            Components = { new MenuBackground { band = Look.Hot }, new CanvasGroup() },
            Children = { title, bar, words },
        };
    }

    /// How much of a screen the header takes: on an upright one what the player owns stands in a second line.
    public const float HeaderHeight = 66, UprightHeaderHeight = 122;

    /// The area below the header, for the content of a menu.
    public static SceneNode BelowHeader(string name) => new(name)
    {
        Rect = Inside(0, HeaderHeight, 0, 0),
        Components = { new UprightRect { upright = Inside(0, UprightHeaderHeight, 0, 0) } },
    };

    /// The strip at the top of every menu: the way back, where one is, and what one owns.
    public static SceneNode Header(string term, Action? onBack, params SceneNode[] pills)
    {
        var back = IconButton("back", Look.HotTone, onBack, 52);
        back.Rect = Pin(0, 1, 16, -5, 58, 52);
        var title = Title(term, 38, Across.Left);
        title.Rect = new() { AnchorMin = new(0, 1), AnchorMax = new(0.45f, 1), Pivot = new(0, 1), AnchoredPosition = new(94, 0), SizeDelta = new(-94, 62) };
        title.Components.Add(new UprightRect { upright = new() { AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0, 1), AnchoredPosition = new(94, 0), SizeDelta = new(-110, 62) } });
        var row = new SceneNode("pills")
        {
            Rect = Inside(300, 0, 20, 4),
            Components = { new Row { alignment = new(1, 0.5f), gap = new(14, 0) }, new UprightRect { upright = Inside(16, 58, 16, 4) } },
        };
        foreach (var pill in pills) row.Children.Add(pill);
        return new("header")
        {
            Rect = Top(HeaderHeight),
            Components =
            {
                new Plate { tone = new(Look.Plate, Look.Plate, Look.Plate, Look.Plate), edge = 4, slant = 0 },
                new UprightRect { upright = Top(UprightHeaderHeight) },
            },
            Children = { title, back, row },
        };
    }

    static UiRect Top(float height) => new() { AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0.5f, 1), SizeDelta = new(0, height) };
}
