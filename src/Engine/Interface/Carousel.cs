using System.Numerics;

namespace Tolvane.Engine.Interface;

/// Lets a scroll area rest only where one of its content's children stands in the middle. Belongs on the scroll area's node;
/// the content needs half a window of padding at both ends, so that the outermost can get there.
[Order(1)]
public sealed class Carousel : Component, IDragged
{
    /// Children farther from the middle shrink towards this size.
    public float farScale = 1;

    const float GlideSeconds = 0.09f, LookAhead = 0.18f;

    ScrollArea scroll = null!;
    int chosen;
    bool isHeld;

    public event Action<int>? Changed;

    /// The child in the middle, or on its way there.
    public int Chosen { get => chosen; set => Choose(value); }

    protected internal override void Awake() => scroll = Get<ScrollArea>();

    /// Stands there at once, for a screen that opens.
    public void Jump(int index)
    {
        Choose(index);
        Shift(1);
    }

    public void OnDragBegin(Pointer pointer) => isHeld = true;
    public void OnDrag(Pointer pointer) { }

    public void OnDragEnd(Pointer pointer)
    {
        isHeld = false;
        Choose(FindNearest(scroll.Velocity * LookAhead));
    }

    protected internal override void OnDisable() => isHeld = false;

    protected internal override void LateUpdate()
    {
        if (!isHeld) Shift(1 - MathF.Exp(-App.Time.RealDelta / GlideSeconds));
        if (farScale >= 1 || scroll.content is not { } content) return;
        var reach = Node.Rect!.Size[Axis] / 2;
        for (var i = 0; i < content.Children.Count; i++)
            content.Children[i].Scale = new(1 + (farScale - 1) * MathF.Min(1, MathF.Abs(FromMiddle(content.Children[i])[Axis]) / reach));
    }

    int Axis => scroll.isHorizontal ? 0 : 1;

    void Choose(int index)
    {
        var count = scroll.content?.Children.Count ?? 0;
        index = Math.Clamp(index, 0, Math.Max(0, count - 1));
        if (index == chosen) return;
        chosen = index;
        Changed.Raise(this, index);
    }

    void Shift(float share)
    {
        if (scroll.content is not { } content || chosen >= content.Children.Count) return;
        var away = FromMiddle(content.Children[chosen]);
        if (MathF.Abs(away[Axis]) < 0.05f) return;
        scroll.Velocity = default;
        var way = Vector2.Zero;
        way[Axis] = -away[Axis] * (MathF.Abs(away[Axis]) < 0.5f ? 1 : share);
        content.Rect!.AnchoredPosition += way;
    }

    Vector2 FromMiddle(SceneNode child) => Node.ToLocal(child.ToWorld(child.Rect!.Center)) - Node.Rect!.Center;

    int FindNearest(Vector2 drift)
    {
        var (nearest, least) = (0, float.MaxValue);
        for (var i = 0; i < scroll.content!.Children.Count; i++)
        {
            var distance = MathF.Abs((FromMiddle(scroll.content.Children[i]) + drift)[Axis]);
            if (distance < least) (nearest, least) = (i, distance);
        }
        return nearest;
    }
}
