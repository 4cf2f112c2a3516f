using System.Numerics;
using Tolvane.Content.Holdings;
using Tolvane.Content.Interface;
using Tolvane.Core.Helpers;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Roguelite;

namespace Tolvane.Content.Perks;

/// The prize wheel of a run.
static class RunWheelPanel
{
    const float Size = 480;

    public static SceneNode Build()
    {
        var drops = Gifts.RunWheel;
        var wheel = new RogueliteSpinWheel
        {
            rewardsTable = new() { itemDrops = drops },
            prizeAmountlbl = new Text[drops.Length],
            animationCurves = [Slowing(2.2f), Slowing(3), Slowing(4)],
            spinTimer = 1.6f,
            audioData = Ui.Sound("fanfare"),
        };
        var pointer = new WheelPointer { segments = drops.Length };
        return Ui.Page("run wheel", CanvasLayer.PopUps, Ui.Shade().Hidden().Bind(out wheel.view).Holding(
            Ui.Box("stand", Size, Size).Placed(Spot.Middle(0, 6), Spot.Middle(0, -20, 1.3f)).Pops().Holding(
                Ui.Rays("#ffa028", Size / 2, Size / 2, 1100),
                Ui.Art("runWheel/disc").Sized(Size, Size).Bind(out wheel.wheel).Bind(out pointer.wheel)
                    .Holding(drops.Select((drop, i) => Prize(drop, i * 360f / drops.Length).Bind(out wheel.prizeAmountlbl[i]))),
                Ui.Art("runWheel/hub").Sized(96, 96),
                Ui.Art("runWheel/pointer").At(Size / 2 - 32, -22, 64, 72).With(pointer)),
            Ui.Heading("PERK_WHEEL", 540, 76).Placed(Spot.Middle(0, -302), Spot.Middle(0, -440)).Turned(1.5f).Pops(),
            Ui.Box("buttons", 280, 84).Placed(Spot.Middle(0, 298), Spot.Middle(0, 390)).Holding(
                Ui.MainButton("PERK_WHEEL_SPIN", wheel.Spin).Bind(out wheel.spinButton),
                Ui.Button("PERK_WHEEL_SKIP", Look.QuietTone, wheel.Skip, 240, 64).OnEnter().Hidden().Bind(out wheel.skip)),
            TapGuard.Build())).With(wheel);
    }

    /// So many degrees clockwise from the top.
    static SceneNode Prize(TierItemDrops drop, float degrees)
    {
        var angle = float.DegreesToRadians(degrees);
        var place = new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * Size * 0.3f;
        return Ui.Box("prize", 96, 112).In(new() { AnchoredPosition = place, SizeDelta = new(96, 112) }).Turned(-degrees).Holding(
            Ui.Sign(drop.inventoryItem[0].icon, 76).At(10, 0),
            Ui.Shout("", 28).At(8, 74, 80, 34));
    }

    static ShapeCurve Slowing(float power)
    {
        const int Steps = 40;
        return new([.. Enumerable.Range(0, Steps + 1).Select(static step => step / (float)Steps).Select(t => (t, 1 - MathF.Pow(1 - t, power)))]);
    }

    /// Ticks and flicks whenever a peg passes.
    sealed class WheelPointer : Component
    {
        const float Flick = 24, ReturnSpeed = 160;

        public SceneNode wheel = null!;
        public int segments;

        int lastSegment;

        int Segment => (int)MathF.Round(wheel.Rotation / 360 * segments);

        protected override void OnEnable() => lastSegment = Segment;

        protected override void Update()
        {
            Node.Rotation = MathF.Min(0, Node.Rotation + ReturnSpeed * Time.RealDelta);
            if (Segment == lastSegment) return;
            lastSegment = Segment;
            Node.Rotation = -Flick;
            Ui.PlaySound("wheel-tick");
        }
    }
}
