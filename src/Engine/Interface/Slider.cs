using System.Numerics;

namespace Tolvane.Engine.Interface;

/// A value that a finger moves along the element's width.
public sealed class Slider : Control, IDragged
{
    public float least, most = 1;
    public bool isWhole;

    /// Moves along the track, pinned by its anchors.
    public SceneNode? handle;
    public Image? fill;

    /// The authored listener.
    public Action<float>? onChange;

    [Authored] float current;

    /// From the finger to the middle of the knob that it holds.
    float grip;

    /// Reports every change, also by code.
    public float Value { get => current; set => Set(value); }

    /// From 0 to 1.
    public float Share => most > least ? (current - least) / (most - least) : 0;

    protected internal override void Awake() => Show();

    public override void OnPointerDown(Pointer pointer)
    {
        base.OnPointerDown(pointer);
        var isOnKnob = handle?.Rect?.Contains(handle.ToLocal(pointer.Position)) == true;
        grip = isOnKnob ? Node.ToLocal(handle!.WorldPosition).X - Node.ToLocal(pointer.Position).X : 0;
        Follow(pointer);
    }

    public void OnDragBegin(Pointer pointer) { }
    public void OnDrag(Pointer pointer) => Follow(pointer);
    public void OnDragEnd(Pointer pointer) { }

    void Follow(Pointer pointer)
    {
        if (!IsInteractable || Node.Rect is not { } rect) return;
        var along = (Node.ToLocal(pointer.Position).X + grip - rect.Min.X) / MathF.Max(1, rect.Size.X);
        Value = least + Math.Clamp(along, 0, 1) * (most - least);
    }

    void Set(float value)
    {
        value = Math.Clamp(value, least, MathF.Max(least, most));
        if (isWhole) value = MathF.Round(value);
        if (value == current) return;
        current = value;
        if (!IsAwake) return;
        Show();
        onChange.Raise(this, current);
    }

    void Show()
    {
        if (fill != null) fill.Fill = Share;
        if (handle?.Rect is not { } rect) return;
        rect.Anchor = new(Share, 0.5f);
        rect.AnchoredPosition = Vector2.Zero;
    }
}
