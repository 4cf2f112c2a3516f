using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// How an element comes each time it is switched on, and how it goes: pop-ups pop, panels slide.
public sealed class Entrance : Component
{
    const float InSeconds = 0.24f, OutSeconds = 0.12f;

    /// Comes from this far away; nothing for one that pops up where it stands.
    public Vector2 slide;

    /// Lets rows come one after the other.
    public float delay;

    /// Where it belongs and how large it is. Kept by copies, since the source may be on its way when it is copied.
    [Authored] Vector2? place, scale;

    CanvasGroup? group;
    float age;
    Action? whenGone;
    bool isMoving, isLeaving;

    protected override void Awake()
    {
        group = Find<CanvasGroup>();
        scale ??= Node.Scale;
    }

    protected override void OnEnable()
    {
        place ??= Node.Rect!.AnchoredPosition;
        (age, isMoving, isLeaving) = (-delay, true, false);
        Show(0);
    }

    protected override void OnDisable()
    {
        if (isMoving) Arrive();
    }

    /// Goes the way it came and is switched off at its end.
    public void Leave(Action? then = null)
    {
        if (isLeaving) return;
        place ??= Node.Rect!.AnchoredPosition;
        (age, isMoving, isLeaving, whenGone) = (0, true, true, then);
    }

    protected override void Update()
    {
        if (!isMoving) return;
        age += Time.RealDelta;
        var share = Math.Clamp(age / (isLeaving ? OutSeconds : InSeconds), 0, 1);
        Show(isLeaving ? 1 - share : share);
        if (share < 1) return;
        if (!isLeaving)
        {
            Arrive();
            return;
        }
        Node.IsActive = false;
        whenGone?.Invoke();
    }

    /// From here on others may move it.
    void Arrive()
    {
        isLeaving = isMoving = false;
        Show(1);
        place = null;
    }

    void Show(float share)
    {
        // A little beyond the goal and back; on the way out it simply hurries.
        var rest = 1 - share;
        var swing = isLeaving ? share * share : 1 - rest * rest * (1 - 2.2f * share);
        if (group != null) group.alpha = MathF.Min(1, share * 2.5f);
        if (slide == default) Node.Scale = scale!.Value * (0.72f + 0.28f * swing);
        else Node.Rect!.AnchoredPosition = place!.Value + slide * (1 - swing);
    }
}
