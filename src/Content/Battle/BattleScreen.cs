using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Everything that lies over a fight: who fights, how far it is, where to go, what was achieved, and the pause.
static class BattleScreen
{
    const int MostNodes = 10;

    public static IEnumerable<SceneNode> Build()
    {
        yield return new("team") { Components = { new SwapManager(), new ComboManager(), new KillCounter() } };
        yield return StageSignals.Build();
        yield return VitalsPanel.Build();
        yield return TeamNews.Build();
        yield return Header();
        yield return ComboPanel.Build();
        yield return BattleControls.Build();
        yield return BossPanel.Build();
        yield return PausePanel.Build();
    }

    static SceneNode Header()
    {
        var name = Ui.Title("", 30);
        var difficulty = Ui.Title("", 15, color: Look.Gold);
        var time = Ui.Title("", 26);
        var nodes = new SceneNode("nodes")
        {
            Rect = Ui.Pin(0.5f, 0, 0, -16, 300, 22),
            Components = { new Row { alignment = new(0.5f), gap = new(6, 0) } }
        };
        for (var i = 0; i < MostNodes; i++) nodes.Children.Add(Node());
        name.Rect = Ui.Inside(26, 2, 130, 20);
        difficulty.Rect = Ui.Inside(26, 34, 130, 4);
        time.Rect = Ui.Inside(130, 4, 24, 8);
        var gold = Ui.Number(0, 24, Across.Left, Look.Gold);
        gold.Rect = Ui.Inside(46, 0, 0, 0);
        gold.Get<Text>().outline = Look.Ink;
        var kills = Ui.Number(0, 22, Across.Left);
        kills.Rect = Ui.Inside(46, 0, 0, 0);
        kills.Get<Text>().outline = Look.Ink;
        return new("header")
        {
            Components = { new Canvas() },
            Children =
            {
                new("safe")
                {
                    Rect = UiRect.Fill(),
                    Components = { new SafeArea() },
                    Children =
                    {
                        new("plate")
                        {
                            Rect = Ui.Pin(0.5f, 1, 30, -10, 250, 56),
                            Components =
                            {
                                new Plate { edge = 5, catchesTouches = false },
                                new BattleScreenUI { stageNameText = name.Get<Text>(), stageDifficultyText = difficulty.Get<Text>(),
                                    stageTimerText = time.Get<Text>(), nodeParent = nodes },
                                new UprightRect { upright = Ui.Pin(0.5f, 1, 50, -124, 250, 56) },
                            },
                            Children = { name, difficulty, time, nodes },
                        },
                        new("gold")
                        {
                            Rect = Ui.Pin(1, 1, -96, -18, 110, 40),
                            Components = { new GoldLootUI { _text = gold.Get<CountingText>() } },
                            Children = { Placed(Ui.Sign("gold", 38), Ui.Pin(0, 0.5f, 0, 0, 38, 38)), gold },
                        },
                        new("kills")
                        {
                            Rect = Ui.Pin(1, 1, -96, -58, 110, 36),
                            Components = { new EnemyKillUI { _text = kills.Get<CountingText>() } },
                            Children = { Placed(Ui.Sign("skull", 32), Ui.Pin(0, 0.5f, 3, 0, 32, 32)), kills },
                        },
                    },
                },
            },
        };
    }

    static SceneNode Placed(SceneNode node, UiRect rect)
    {
        node.Rect = rect;
        return node;
    }

    /// A short leaning mark: empty, here, done, or a boss.
    static SceneNode Node()
    {
        var (here, done, boss) = (Mark(Look.GoldTone), Mark(Look.EnergyTone), Mark(Look.HotTone));
        boss.Children.Add(Ui.Sign("skull", 20));
        return new("node")
        {
            IsActive = false,
            Rect = Ui.Sized(46, 16),
            Components = { new Plate { tone = Tone.Flat("#3a2a5e"), line = 3, catchesTouches = false },
                new StageProgressNode { yellowNode = here, greenNode = done, redNode = boss } },
            Children = { here, done, boss },
        };
    }

    static SceneNode Mark(Tone tone) => new("mark")
    {
        IsActive = false,
        Rect = UiRect.Fill(),
        Components = { new Plate { tone = tone, line = 3, catchesTouches = false },
            new Entrance() },
    };
}

/// The combo's count, words for it, and the damage of a burst.
static class ComboPanel
{
    static readonly (int From, int To, string Term, Color Color)[] Praise =
    [
        (5, 9, "COMBO GOOD", Look.Energy), (10, 17, "COMBO GREAT", Look.Gold), (18, 29, "COMBO WILD", Color.Parse("#ff8a3a")),
            (30, int.MaxValue, "COMBO LEGEND", Look.Hot),
    ];

    public static SceneNode Build()
    {
        var count = Letters("", 84, Look.Words, new(1, 0.5f), -96, 96, 190);
        var caption = Letters("HITS", 30, Look.Gold, new(1, 0.5f), -96, 42, 190);
        var pop = new SceneNode("combo")
        {
            IsActive = false,
            Rect = UiRect.Fill(),
            Components = { new CanvasGroup() },
            Children = { count, caption }
        };
        count.Components.Add(new Entrance());
        var burst = Letters("", 70, Look.Hot, new(0.5f, 0.5f), 0, 150, 500);
        burst.IsActive = false;
        burst.Components.Add(new Entrance());
        var words = Praise.Select(word =>
        {
            var node = Letters(word.Term, 58, word.Color, new(0.5f, 0.5f), 0, 130, 700);
            node.IsActive = false;
            node.Rotation = 5;
            node.Components.Add(new Entrance());
            return new RangeBasedObject(word.From, word.To, node);
        }).ToArray();
        var burstDisplay = new BurstComboDisplay { countText = burst.Get<Text>() };
        var canvas = new SceneNode("combos")
        {
            Components =
            {
                new Canvas(), burstDisplay, new BurstComboManager { burstComboDisplay = burstDisplay },
                new ComboDisplay { txtComboCount = count.Get<Text>(), txtComboText = caption.Get<Text>(), animationObject = pop,
                    flavorTexts = words },
            },
            Children = { pop, burst },
        };
        foreach (var word in words) canvas.Children.Add(word.Object);
        return canvas;
    }

    static SceneNode Letters(string term, float size, Color color, Vector2 anchor, float x, float y, float width) => new(term)
    {
        Rect = new() { Anchor = anchor, AnchoredPosition = new(x, y), SizeDelta = new(width, size * 1.3f) },
        Components = { new Text { Term = term, Face = Face.Display, Size = size, smallest = size / 2, wraps = false, color = color,
            outline = Look.Ink } },
    };
}
