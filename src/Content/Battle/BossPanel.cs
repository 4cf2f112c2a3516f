using System.Globalization;
using Tolvane.Combat;
using Tolvane.Content.Interface;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Engine.Sound;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// A boss's flash when he enters, and his bar at the top for as long as he stands.
static class BossPanel
{
    public static SceneNode Build()
    {
        var face = new FigureImage { focus = "head", zoom = 2.4f, facesLeft = true, catchesTouches = false };
        var shout = Ui.Title("", 96);
        shout.Rect = Ui.Pin(0, 0.5f, 70, 0, 620, 120);
        (shout.Get<Text>().lower, shout.Get<Text>().outline) = (Look.Gold, Look.Ink);
        var flash = new SceneNode("flash")
        {
            IsActive = false,
            Rect = new() { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(200, 260) },
            Components = { new Plate { tone = Look.HotTone, line = 8, catchesTouches = false }, new CanvasGroup(),
                new Entrance { slide = new(900, 0) }, new SoundSource { Clip = App.Current.Sounds["boss-flash"],
                playsWhenEnabled = true } },
            Children = { new("face") { Rect = Ui.Pin(1, 0.5f, -120, 0, 560, 256), Components = { face } }, shout },
        };
        var name = Ui.Title("", 24, Across.Left);
        name.Rect = Ui.Pin(0, 1, 20, 14, 400, 28);
        name.Get<Text>().outline = Look.Ink;
        var level = Ui.Title("", 20, Across.Right, Look.Gold);
        level.Rect = Ui.Pin(1, 1, -14, 14, 120, 26);
        level.Get<Text>().outline = Look.Ink;
        var (element, portrait, armor) = (new Icon(), new FigureImage
        {
            focus = "head",
            zoom = 0.66f,
            facesLeft = true,
            isFramed = true,
            slant = 17,
            headroom = 8,
            catchesTouches = false
        }, Armor());
        var bar = new BossBar { gauge = new Gauge { tone = Look.HotTone, parts = 10 } };
        var hp = new SceneNode("boss bar")
        {
            IsActive = false,
            Rect = Ui.Pin(0.5f, 1, 84, -108, 550, 30),
            Components = { bar.gauge, bar, new CanvasGroup(), new Entrance { slide = new(0, 160) },
                new UprightRect { upright = Ui.Pin(0.5f, 1, 10, -222, 570, 30) } },
            Children =
            {
                name, level, armor.Node,
                new("element") { Rect = Ui.Pin(1, 0.5f, 30, 0, 44, 44), Components = { element } },
                new("portrait") { Rect = Ui.Pin(0, 0.5f, -58, 2, 72, 64),
                    Components = { new Plate { tone = Look.HotTone, line = 4, edge = 5, catchesTouches = false } },
                    Children = { new("face") { Rect = Ui.Inside(5, 4, 5, 9), Components = { portrait } } } },
            },
        };
        return new("boss")
        {
            Components =
            {
                new Canvas { order = 5 },
                new BossBattleUI
                {
                    flashObject = flash, bossHp = hp, bossFlashDuration = 1,
                    show = enemy =>
                    {
                        face.figure = portrait.figure = enemy.Node.Name;
                        level.Get<Text>().Content = string.Create(CultureInfo.InvariantCulture, $"LV {enemy.level}");
                        element.name = WeaknessTriangle.GetSign(enemy.element);
                        armor.enemyCharacter = enemy;
                        armor.Initialize();
                        shout.Get<Text>().Term = name.Get<Text>().Term = enemy.bossData?.bossName ?? enemy.Node.Name.ToUpperInvariant();
                        bar.Follow(enemy);
                    },
                },
            },
            Children = { flash, hp },
        };
    }

    /// A plate below the bar for each piece that still holds.
    static EnemySuperArmorVisualizer Armor()
    {
        var whole = new SceneNode("whole")
        {
            Rect = UiRect.Fill(),
            Components = { new Plate { tone = Look.TealTone, line = 3,
            catchesTouches = false } }
        };
        var piece = new SegmentBar { barDisplay = whole };
        var row = new SceneNode("armor")
        {
            Rect = Ui.Pin(0, 0, 22, -20, 400, 16),
            Components = { new Row { gap = new(5, 0) } },
            Children = { new("piece") { IsActive = false, Rect = Ui.Sized(40, 14), Components = { new Plate { tone = Tone.Flat("#3a2a5e"),
                line = 3, catchesTouches = false }, piece }, Children = { whole } } }
        };
        var armor = new EnemySuperArmorVisualizer { segmentedBar = new SegmentedBar { segmentsParent = row, segmentTemplate = piece } };
        row.Components.Add(armor.segmentedBar);
        row.Components.Add(armor);
        return armor;
    }
}

/// Shows the hit points of whoever it follows.
sealed class BossBar : Component
{
    public Gauge gauge = null!;

    Enemy? enemy;

    public void Follow(Enemy boss)
    {
        enemy = boss;
        gauge.SetAtOnce(boss.hpVital.GetRate());
    }

    protected override void Update()
    {
        if (enemy.Alive() && enemy.Node.IsActive) gauge.Value = enemy.hpVital.GetRate();
        else Node.IsActive = false;
    }
}
