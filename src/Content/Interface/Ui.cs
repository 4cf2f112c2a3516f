using System.Numerics;
using Tolvane.Content.Fighters;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// Ready-made parts of the interface. Each answers a node without a place: set its Rect, or let a layout do it.
/// Words are terms; numbers and names are plain.
public static partial class Ui
{
    /// Pinned by one corner (0,0 the lower left one, 1,1 the upper right one) at a distance from it.
    public static UiRect Pin(float cornerX, float cornerY, float x, float y, float width, float height) => new()
    {
        Anchor = new(cornerX, cornerY),
        Pivot = new(cornerX, cornerY),
        AnchoredPosition = new(x, y),
        SizeDelta = new(width, height),
    };

    public static UiRect Sized(float width, float height) => new() { SizeDelta = new(width, height) };

    /// Fills its parent less these margins.
    public static UiRect Inside(float left, float top, float right, float bottom) => new()
    {
        AnchorMin = Vector2.Zero,
        AnchorMax = Vector2.One,
        SizeDelta = new(-left - right, -top - bottom),
        AnchoredPosition = new((left - right) / 2, (bottom - top) / 2),
    };

    /// Words in the game's own lettering, smaller when a language needs more room.
    public static SceneNode Title(string term, float size, Across across = Across.Middle, Color? color = null) => new("title")
    {
        Rect = UiRect.Fill(),
        Components =
        {
            new Text { Term = term, Face = Face.Display, Size = size, smallest = size * 0.45f, wraps = false, across = across, color = color ?? Look.Words },
        },
    };

    /// Words for reading.
    public static SceneNode Words(string term, float size = 18, Across across = Across.Left, Color? color = null) => new("words")
    {
        Rect = UiRect.Fill(),
        Components = { new Text { Term = term, Face = Face.Text, Size = size, smallest = size * 0.7f, across = across, color = color ?? Look.Words } },
    };

    /// A number that runs to its new value.
    public static SceneNode Number(double value, float size, Across across = Across.Middle, Color? color = null)
    {
        var counting = new CountingText();
        counting.Set(value);
        return new("number")
        {
            Rect = UiRect.Fill(),
            Components =
            {
                new Text { Face = Face.Display, Size = size, smallest = size * 0.5f, wraps = false, across = across, color = color ?? Look.Words },
                counting,
            },
        };
    }

    public static SceneNode Sign(string icon, float size) => new(icon)
    {
        Rect = Sized(size, size),
        Components = { new Icon { name = icon } },
    };

    public static SceneNode NewMark() => new("new")
    {
        IsActive = false,
        Rect = new() { Anchor = Vector2.One, AnchoredPosition = new(-8, -4), SizeDelta = new(34) },
        Components = { new Icon { name = "new" }, new OutsideLayout() },
    };

    static ButtonSfx Click(string sound = "button") => new() { audioData = App.Current.State<FighterSounds>().Table.Find(sound, typeof(ClipVolumeData)) as ClipVolumeData };

    static SceneNode Pressable(string name, float width, float height, Tone tone, Control control)
    {
        var mark = NewMark();
        return new(name)
        {
            Rect = Sized(width, height),
            Components = { new Plate { tone = tone, line = 5 }, Click(name is "back" or "close" ? "button-back" : "button"), control, new Feedback { newMark = mark } },
            Children = { mark },
        };
    }

    /// The main way to do something: words on a shining plate, with a price below them if it has one.
    public static SceneNode Button(string term, Tone tone, Action? onClick = null, float width = 240, float height = 72, string? price = null, string? icon = null)
    {
        var node = Pressable(term, width, height, tone, new Button { onClick = onClick });
        var ink = IsPale(tone) ? Look.Ink : Look.Words;
        var left = icon == null ? height * 0.3f : height * 0.95f;
        var title = Title(term, height * (price == null ? 0.48f : 0.42f), color: ink);
        title.Rect = Inside(left, price == null ? 0 : height * 0.12f, height * 0.3f, price == null ? 0 : height * 0.4f);
        node.Children.Add(title);
        if (icon != null)
        {
            var sign = Sign(icon, height * 0.58f);
            sign.Rect = Pin(0, 0.5f, height * 0.28f, 0, height * 0.58f, height * 0.58f);
            node.Children.Add(sign);
        }
        if (price != null)
        {
            node.Children.Add(new("price")
            {
                Rect = Inside(height * 0.3f, height * 0.56f, height * 0.35f, height * 0.12f),
                Components = { new Text { Content = price, Face = Face.Display, Size = height * 0.24f, smallest = 8, wraps = false, color = ink } },
            });
        }
        node.Children[0].SetAsLastSibling();
        return node;
    }

    /// The one button of a screen that goes on also answers to Enter.
    public static SceneNode OnEnter(SceneNode button)
    {
        button.Components.Add(new PressedByKeys { keys = [Key.Enter] });
        return button;
    }

    /// A small square one with a sign only: back, close, pause, settings.
    public static SceneNode IconButton(string icon, Tone? tone = null, Action? onClick = null, float size = 60)
    {
        var node = Pressable(icon, size * 1.12f, size, tone ?? Look.QuietTone, new Button { onClick = onClick });
        node.Children.Add(Sign(icon, size * 0.6f));
        node.Children[0].SetAsLastSibling();
        return node;
    }

    /// A round one for the battle, where thumbs rest. It shows its cooldown and, around it, how full it is.
    public static SceneNode RoundButton(string icon, Tone tone, float size = 96, Action? onClick = null, SceneNode? sign = null)
    {
        sign ??= Sign(icon, size * 0.56f);
        return new(icon)
        {
            Rect = Sized(size, size),
            Components = { new RoundPlate { tone = tone }, new Button { onClick = onClick }, new Feedback() },
            Children = { sign },
        };
    }

    /// One line to type into.
    public static SceneNode Field(string hintTerm)
    {
        var text = Words("", 20);
        text.Rect = Inside(18, 0, 18, 0);
        var typed = text.Get<Text>();
        (typed.Content, typed.hasTags, typed.wraps) = ("", false, false);
        var hint = Words(hintTerm, 20, color: Look.Quiet.Fade(0.7f));
        hint.Rect = Inside(18, 0, 18, 0);
        return new("field")
        {
            Rect = Sized(320, 48),
            Components =
            {
                new Plate { tone = Tone.Flat("#1b102b"), edge = 3, edgeColor = Look.Quiet, slant = 0.1f },
                new InputField { text = typed, hint = hint.Get<Text>() },
            },
            Children = { text, hint },
        };
    }

    static bool IsPale(in Tone tone) => tone.BelowSplit.R * 3 + tone.BelowSplit.G * 6 + tone.BelowSplit.B > 1500;

    /// One of several sections; the chosen one shines. The group is shared by all of them.
    public static SceneNode Tab(string term, ToggleGroup group, bool isOn = false, Action<bool>? onChange = null, float width = 160, float height = 52, string? icon = null)
    {
        var node = Pressable(term, width, height, Look.QuietTone, new Toggle { group = group, IsOn = isOn, onChange = onChange });
        var title = Title(term, height * 0.42f);
        title.Rect = Inside(icon == null ? height * 0.3f : height * 0.95f, 0, height * 0.3f, 0);
        node.Children.Add(title);
        if (icon != null)
        {
            var sign = Sign(icon, height * 0.66f);
            sign.Rect = Pin(0, 0.5f, height * 0.25f, 0, height * 0.66f, height * 0.66f);
            node.Children.Add(sign);
        }
        node.Components.Add(new ToggleLook { on = Look.GoldTone, off = Look.QuietTone, words = title.Get<Text>() });
        return node;
    }

    /// On or off.
    public static SceneNode Switch(bool isOn, Action<bool>? onChange = null)
    {
        var knob = new SceneNode("knob") { Rect = Sized(40, 34), Components = { new Plate { tone = Look.KnobTone, line = 4, catchesTouches = false } } };
        return new("switch")
        {
            Rect = Sized(92, 40),
            Components =
            {
                new Plate { line = 4 },
                Click(),
                new Toggle { IsOn = isOn, onChange = onChange },
                new Feedback(),
                new ToggleLook { on = Look.EnergyTone, off = Tone.Flat("#3a2a5e"), knob = knob, reach = 23 },
            },
            Children = { knob },
        };
    }

    /// A value to be drawn along, from 0 to 1.
    public static SceneNode Slider(float value, Action<float>? onChange = null, float width = 260)
    {
        var gauge = new Gauge { tone = Look.EnergyTone };
        var handle = new SceneNode("handle")
        {
            Rect = Sized(34, 40),
            Components = { new Plate { tone = Look.KnobTone, line = 4, catchesTouches = false } },
        };
        var slider = new Slider { onChange = onChange, Value = value, handle = handle };
        return new("slider")
        {
            Rect = Sized(width, 40),
            Components = { new Image(), slider, new SliderLook { gauge = gauge } },
            Children = { new("track") { Rect = Inside(0, 9, 0, 9), Components = { gauge } }, handle },
        };
    }

    /// A bar by itself.
    public static SceneNode Bar(Tone tone, float value = 1, float width = 300, float height = 26, int parts = 0) => new("bar")
    {
        Rect = Sized(width, height),
        Components = { new Gauge { tone = tone, Value = value, parts = parts } },
    };

    /// What the player has of something. With a way to get more the whole pill is a button, so that thumbs find it.
    public static SceneNode Pill(string icon, double amount, Action? onMore = null, float width = 168)
    {
        const float Height = 42;
        var number = Number(amount, 24, Across.Right);
        number.Rect = Inside(Height + 4, 0, onMore == null ? 18 : Height + 8, 0);
        var sign = Sign(icon, Height + 4);
        sign.Rect = Pin(0, 0.5f, -4, 0, Height + 4, Height + 4);
        var pill = new SceneNode(icon)
        {
            Rect = Sized(width, Height),
            Components = { new Plate { tone = Tone.Of("#46336f", "#3e2c65", "#3a2a5e", "#332452"), line = 3, catchesTouches = onMore != null } },
            Children = { sign, number },
        };
        if (onMore == null) return pill;
        pill.Components.Add(Click());
        pill.Components.Add(new Button { onClick = onMore });
        pill.Components.Add(new Feedback());
        pill.Children.Add(new("more")
        {
            Rect = Pin(1, 0.5f, -3.3f, 0, Height, Height - 6),
            Components = { new Plate { tone = Look.TealTone, catchesTouches = false } },
            Children = { Sign("plus", Height * 0.55f) },
        });
        return pill;
    }
}
