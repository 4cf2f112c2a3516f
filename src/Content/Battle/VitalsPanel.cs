using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Faces and bars of the team in the upper left corner.
static class VitalsPanel
{
    public static SceneNode Build()
    {
        var (first, second) = (Display(0), Display(1));
        var manager = new PlayerVitalsManager
        {
            vitals = [first, second],
            topVitalPosition = new(14, -12),
            bottomVitalPosition = new(26, -124)
        };
        return new("vitals")
        {
            Components = { new Canvas() },
            Children = { new("safe") { Rect = UiRect.Fill(), Components = { new SafeArea(), manager }, Children = { second, first } } }
        };
    }

    static SceneNode Display(int slot)
    {
        var portrait = new FigureImage { focus = "head", zoom = 0.72f, isFramed = true, slant = 17, headroom = 10, catchesTouches = false };
        var hp = new Gauge { tone = Look.GoldTone, parts = 6 };
        var stamina = new Gauge { tone = Look.EnergyTone, line = 2 };
        var frame = new Plate { tone = Look.TealTone, line = 5, edge = 7, catchesTouches = false };
        var name = Ui.Title("", 21, Across.Left);
        name.Rect = Ui.Pin(0, 1, 112, 0, 200, 26);
        var level = Ui.Title("", 18, Across.Right, Look.Gold);
        level.Rect = Ui.Pin(0, 1, 330, 0, 92, 26);
        var element = new Icon();
        var (points, breath) = (Amount(18, Across.Middle), Amount(16, Across.Left));
        points.Rect = Ui.Pin(0, 1, 104, -27, 322, 30);
        breath.Rect = Ui.Pin(0, 1, 338, -56, 60, 20);
        return new($"vitals{slot}")
        {
            Rect = new()
            {
                Anchor = new(0, 1),
                Pivot = new(0, 1),
                AnchoredPosition = new(slot == 0 ? 14 : 26, slot == 0 ? -12 : -124),
                SizeDelta = new(440, 96)
            },
            Components =
            {
                new PlayerVitalsVisualizer
                {
                    slot = slot, imagePortrait = portrait, nameText = name.Get<Text>(), levelText = level.Get<Text>(), typeImage = element,
                    txtHPBar = points.Get<Text>(), staminaText = breath.Get<Text>(),
                    showHp = share => hp.Value = share, showStamina = share => stamina.Value = share,
                },
                new LowHealthLook { bar = hp, frame = frame, breath = stamina },
            },
            Children =
            {
                new("frame") { Rect = Ui.Pin(0, 1, 0, 0, 104, 92), Components = { frame },
                    Children = { new("face") { Rect = Ui.Inside(6, 5, 6, 12), Components = { portrait } } } },
                name, level,
                new("element") { Rect = Ui.Pin(0, 1, 76, -62, 34, 34), Components = { element } },
                new("hp") { Rect = Ui.Pin(0, 1, 104, -27, 322, 30), Components = { hp } },
                new("stamina") { Rect = Ui.Pin(0, 1, 100, -59, 230, 15), Components = { stamina } },
                points, breath,
            },
        };
    }

    /// Over a bar of any colour, or over the street.
    static SceneNode Amount(float size, Across across)
    {
        var amount = Ui.Title("", size, across);
        amount.Get<Text>().outline = Look.Ink;
        return amount;
    }
}

/// Little health is noticed without reading: the bar turns red and beats, and one beat is heard.
sealed class LowHealthLook : Component
{
    const float Low = 0.3f;

    /// Too little for a roll.
    const float ShortBreath = 0.3f;

    public Gauge bar = null!, breath = null!;
    public Plate frame = null!;

    bool wasLow;

    protected override void Update()
    {
        breath.tone = breath.Value < ShortBreath && (int)(Time.RealNow * 6) % 2 == 0 ? Look.HotTone : Look.EnergyTone;
        var isLow = bar.Value is > 0 and < Low;
        if (isLow)
        {
            var beat = 0.5f + 0.5f * MathF.Sin((float)Time.RealNow * 10);
            bar.tone = beat > 0.5f ? Look.HotTone : Look.PinkTone;
            frame.edgeColor = Color.Lerp(Look.Hot, Color.White, beat);
        }
        if (isLow == wasLow) return;
        wasLow = isLow;
        if (isLow) StaticAudioSource.Play(App.State<Blows>().Sound("low-health"), oneShot: true);
        else (bar.tone, frame.edgeColor) = (Look.GoldTone, Look.Hot);
    }
}
