using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Engine.Sound;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// The markers that point at what cannot be seen: the way on, enemies, dangers.
static class StageSignals
{
    public static SceneNode Build()
    {
        var factory = new GoSignal
        {
            genericSignal = Template(AtTheSide(), Go),
            exitSignal = Template(AtTheSide(), Go),
            enterSignal = Template(AtTheSide(), Go),
            offscreenIndicator = Template(new OffscreenIndicator { allowOverlap = false }, Skull),
            hazardOffscreenIndicator = Template(new OffscreenIndicator { allowOverlap = false }, Warning),
            // Room for the arrows, which stand out of their plates.
            bottomLeftPadding = new(34, 340),
        };
        var canvas = new SceneNode("signals") { Components = { new Canvas { order = -5 }, factory } };
        foreach (var template in new StageSignal[] { factory.genericSignal, factory.exitSignal, factory.enterSignal,
            factory.offscreenIndicator, factory.hazardOffscreenIndicator })
            canvas.Children.Add(template.Node);
        return canvas;
    }

    /// Above the battle buttons, on whichever side the way leads.
    static FixedPointSignal AtTheSide()
    {
        FixedPointSignal.FixedPointSetup right = new(new(1, 0.765f), new(1, 0.765f), new(1.3f, 0.5f)),
            left = new(new(0, 0.6f), new(0, 0.6f), new(-0.3f, 0.5f));
        return new() { rightDirection = right, leftDirection = left, upDirection = right, downDirection = right };
    }

    static T Template<T>(T signal, Func<SceneNode> look) where T : StageSignal
    {
        var body = look();
        var arrows = new DirectionalSignal { leftArrow = Arrow("left", 0), rightArrow = Arrow("right", 1) };
        body.Components.Add(arrows);
        body.Children.Add(arrows.leftArrow);
        body.Children.Add(arrows.rightArrow);
        signal.directionalSignal = arrows;
        _ = new SceneNode("signal")
        {
            IsActive = false,
            Rect = new() { Anchor = default, SizeDelta = body.Rect!.SizeDelta },
            Components = { signal },
            Children = { body }
        };
        return signal;
    }

    static SceneNode Arrow(string icon, float side) => new(icon)
    {
        IsActive = false,
        Rect = new() { Anchor = new(side, 0.5f), AnchoredPosition = new(side * 28 - 14, 0), SizeDelta = new(36) },
        Components = { new Icon { name = icon } },
    };

    static SceneNode Go()
    {
        var word = Ui.Title("GO", 44, color: Look.Ink);
        return new("go")
        {
            Rect = Ui.Sized(140, 62),
            Components =
            {
                new Plate { tone = Look.GoldTone, line = 5, catchesTouches = false }, new Beat(),
                new SoundSource { Clip = App.Current.Sounds["gate"], playsWhenEnabled = true },
            },
            Children = { word },
        };
    }

    static SceneNode Skull() => new("enemy")
    {
        Rect = Ui.Sized(52, 44),
        Components = { new Plate { tone = Look.HotTone, line = 4, catchesTouches = false } },
        Children = { Ui.Sign("skull", 30) }
    };
    static SceneNode Warning() => new("danger")
    {
        Rect = Ui.Sized(60, 50),
        Components = { new Plate { tone = Look.GoldTone, line = 4, catchesTouches = false }, new Beat() },
        Children = { Ui.Title("!", 34, color: Look.Ink) }
    };
}

/// Draws the eye by swelling in the rhythm of a step.
sealed class Beat : Component
{
    protected override void Update() => Node.Scale = new(1 + 0.08f * MathF.Abs(MathF.Sin((float)Time.RealNow * 5)));
}
