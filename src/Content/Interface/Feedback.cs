using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// Makes a control feel touched: pressed flat in the very frame of the press, it springs back when let go.
public sealed class Feedback : Component
{
    const float Flat = 0.93f, SpringSeconds = 0.28f, HoverGrowth = 0.035f;

    /// Shown while a button has something new behind it.
    public SceneNode? newMark;

    readonly List<(Graphic, Color)> ownColors = [];
    Control control = null!;
    Plate? plate;

    /// Kept by copies: the source may be pressed flat when it is copied.
    [Authored] Vector2? restingScale;

    float age = SpringSeconds, hover;
    bool wasPressed, wasUsable = true;

    protected override void Awake()
    {
        control = Get<Control>();
        plate = Find<Plate>();
        restingScale ??= Node.Scale;
        Node.Scale = restingScale.Value;
    }

    protected override void OnDisable()
    {
        (age, hover, wasPressed) = (SpringSeconds, 0, false);
        Node.Scale = restingScale!.Value;
    }

    protected override void Update()
    {
        if (newMark != null && control is Button button) newMark.IsActive = button.isNew;
        var isUsable = control.IsInteractable;
        if (isUsable != wasUsable) Fade(!isUsable);
        wasUsable = isUsable;
        if (control.IsPressed)
        {
            if (!wasPressed) Node.Scale = restingScale!.Value * Flat;
            wasPressed = true;
            return;
        }
        if (wasPressed) age = 0;
        wasPressed = false;
        var towards = isUsable && control.IsHovered ? 1 : 0;
        if (age >= SpringSeconds && hover == towards) return;
        var seconds = Time.RealDelta;
        age += seconds;
        hover = Math.Clamp(hover + (towards > hover ? seconds : -seconds) * 12, 0, 1);
        var share = MathF.Min(1, age / SpringSeconds);
        // One swing beyond its size, then rest.
        var swing = (1 - Flat) * MathF.Cos(share * MathF.PI * 2.5f) * (1 - share) * (1 - share);
        Node.Scale = restingScale!.Value * (1 - swing + hover * HoverGrowth);
    }

    /// Words turn pale and signs dark: both can still be read on the grey plate.
    void Fade(bool isFaded)
    {
        if (plate != null) plate.isFaded = isFaded;
        if (isFaded) Darken(Node);
        else
        {
            foreach (var (graphic, color) in ownColors) graphic.color = color;
            ownColors.Clear();
        }
    }

    void Darken(SceneNode node)
    {
        foreach (var child in node.Children)
        {
            if (child.TryFind<Graphic>(out var graphic))
            {
                ownColors.Add((graphic, graphic.color));
                graphic.color = graphic is Text ? Look.Quiet : graphic.color * Color.Parse("#8a80a0");
            }
            Darken(child);
        }
    }
}
