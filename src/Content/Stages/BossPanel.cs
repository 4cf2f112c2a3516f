using Tolvane.Content.Interface;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Engine.Sound;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// A boss's flash when he enters, and his bar at the top for as long as he stands.
static class BossPanel
{
    public static SceneNode Build()
    {
        var face = new FigureImage { focus = "head", zoom = 2.4f, facesLeft = true, catchesTouches = false };
        var shout = Kit.Title("", 96);
        shout.Rect = Kit.Pin(0, 0.5f, 70, 0, 620, 120);
        (shout.Get<Text>().lower, shout.Get<Text>().outline) = (Look.Gold, Look.Ink);
        var flash = new SceneNode("flash")
        {
            IsActive = false,
            Rect = new() { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(200, 260) },
            Components = { new Plate { tone = Look.HotTone, line = 8, catchesTouches = false }, new CanvasGroup(),
                new Entrance { slide = new(900, 0) }, new SoundSource { Clip = App.Current.Sounds["boss-flash"],
                playsWhenEnabled = true } },
            Children = { new("face") { Rect = Kit.Pin(1, 0.5f, -120, 0, 560, 256), Components = { face } }, shout },
        };
        var name = Kit.Title("", 24, Across.Left);
        name.Rect = Kit.Pin(0, 1, 20, 14, 400, 28);
        name.Get<Text>().outline = Look.Ink;
        var bar = new BossBar { gauge = new Gauge { tone = Look.HotTone, parts = 10 } };
        var hp = new SceneNode("boss bar")
        {
            IsActive = false,
            Rect = Kit.Pin(0.5f, 1, 50, -108, 600, 30),
            Components = { bar.gauge, bar, new CanvasGroup(), new Entrance { slide = new(0, 160) },
                new UprightRect { upright = Kit.Pin(0.5f, 1, 0, -222, 600, 30) } },
            Children = { name },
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
                        face.figure = enemy.Node.Name;
                        shout.Get<Text>().Term = name.Get<Text>().Term = enemy.bossData?.bossName ?? enemy.Node.Name.ToUpperInvariant();
                        bar.Follow(enemy);
                    },
                },
            },
            Children = { flash, hp },
        };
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
