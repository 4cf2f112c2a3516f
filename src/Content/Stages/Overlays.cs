using System.Numerics;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Stages.View;

namespace Tolvane.Content.Stages;

/// Colours over the view and along its edges, behind everything that can be touched.
static class Overlays
{
    public static SceneNode Build(Sprite underlay)
    {
        var whole = new Image { picture = Picture.Plain, catchesTouches = false };
        var words = Ui.Title("", 60);
        var danger = Edge(isPassing: false, out var dangerNode);
        var notice = Edge(isPassing: true, out var noticeNode);
        return new("overlays")
        {
            Components =
            {
                new Canvas { order = -10 },
                new OverlayController
                {
                    overlayRenderer = whole,
                    overlayText = words.Get<Text>(),
                    underlayRenderer = underlay,
                    borderlay = danger,
                    oneShotBorderlay = notice,
                    // The red edge starts at 40% health.
                    opacityCurve = new((0, 0), (0.6f, 0), (1, 0.9f)),
                },
            },
            Children = { new("whole") { IsActive = false, Rect = UiRect.Fill(), Components = { whole } }, words, dangerNode, noticeNode },
        };
    }

    static OverlayController.Borderlay Edge(bool isPassing, out SceneNode node)
    {
        var group = new CanvasGroup { alpha = 0, catchesTouches = false };
        var glow = new EdgeGlow();
        node = new("edge") { IsActive = false, Rect = UiRect.Fill(), Components = { group, glow } };
        if (isPassing) node.Components.Add(new FadesAway());
        return new() { canvasGroup = group, images = [glow] };
    }
}

/// A frame that grows paler towards the middle.
sealed class EdgeGlow : Graphic
{
    const int Steps = 12;
    const float Width = 110;

    public EdgeGlow() => catchesTouches = false;

    protected override void Draw(Brush brush)
    {
        var min = Node.Rect!.Min;
        var max = Node.Rect.Max;
        Span<Vector2> side = stackalloc Vector2[4];
        for (var i = 0; i < Steps; i++)
        {
            var share = 1 - i / (float)Steps;
            var outer = new Vector2(Width * i / Steps);
            var inner = new Vector2(Width * (i + 1) / Steps);
            var tint = color.Fade(0.75f * share * share);
            Vector2 a = min + outer, b = max - outer, c = min + inner, d = max - inner;
            Side(brush, side, a, new(b.X, a.Y), new(d.X, c.Y), c, tint);
            Side(brush, side, new(b.X, a.Y), b, d, new(d.X, c.Y), tint);
            Side(brush, side, b, new(a.X, b.Y), new(c.X, d.Y), d, tint);
            Side(brush, side, new(a.X, b.Y), a, c, new(c.X, d.Y), tint);
        }
    }

    static void Side(Brush brush, Span<Vector2> corners, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color tint)
    {
        corners[0] = a;
        corners[1] = b;
        corners[2] = c;
        corners[3] = d;
        brush.Shape(corners, tint);
    }
}

/// Fades its group out and then hides it.
sealed class FadesAway : Component
{
    const float PerSecond = 2.2f;

    CanvasGroup group = null!;

    protected override void Awake() => group = Get<CanvasGroup>();

    protected override void Update()
    {
        group.alpha -= PerSecond * Time.RealDelta;
        if (group.alpha <= 0) Node.IsActive = false;
    }
}
