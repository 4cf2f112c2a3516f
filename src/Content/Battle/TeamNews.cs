using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Below the team's bars: what works on the brawler and for how long, and short praise for what went by fast.
static class TeamNews
{
    public static SceneNode Build() => new("news")
    {
        Components = { new Canvas() },
        Children = { new("safe") { Rect = UiRect.Fill(), Components = { new SafeArea() }, Children = { Buffs(), Praise() } } },
    };

    static SceneNode Buffs()
    {
        // The same badge in the dark grows over the bright one like the hand of a clock.
        var (icon, spent) = (new Image { catchesTouches = false }, new Image
        {
            catchesTouches = false,
            fillWay = FillWay.Clockwise,
            color = Color.Parse("#2a1d45d0")
        });
        var entry = new BuffUI { icon = icon, cdImage = spent };
        var row = new SceneNode("buffs") { Rect = Ui.Pin(0, 1, 28, -186, 400, 46), Components = { new Row { gap = new(6, 0) } } };
        row.Children.Add(new("buff")
        {
            IsActive = false,
            Rect = Ui.Sized(46, 46),
            Components = { entry, new Entrance() },
            Children = { new("icon") { Rect = UiRect.Fill(), Components = { icon } }, new("spent") { Rect = UiRect.Fill(), Components = { spent } } },
        });
        row.Components.Add(new BuffScreen { _rootCanvas = row, buffTemplate = entry });
        return row;
    }

    static SceneNode Praise()
    {
        var line = Ui.Title("", 24, Across.Left, Look.Energy);
        line.Rect = Ui.Sized(380, 32);
        line.Get<Text>().outline = Look.Ink;
        line.Components.Add(new CanvasGroup());
        line.Components.Add(new Entrance { slide = new(-300, 0) });
        line.Components.Add(new Passing());
        line.IsActive = false;
        var log = new ActionLogUI { _text = line.Get<Text>() };
        return new("lines")
        {
            Rect = Ui.Pin(0, 1, 30, -242, 380, 130),
            Components = { new Row { isVertical = true, alignment = new(0, 1) }, log, new RecoverLogger { _actionLog = log } },
            Children = { line },
        };
    }
}

/// Read and gone.
sealed class Passing : Component
{
    const float Seconds = 1.2f;

    protected override void Start() => Call(Leave, Seconds);

    void Leave() => Get<Entrance>().Leave(() => Node.Destroy());
}
