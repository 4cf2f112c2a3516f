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

    CanvasGroup? group;
    Vector2 place, scale;
    float age;
    Action? whenGone;
    bool isMoving, isLeaving;

    protected override void Awake()
    {
        group = Find<CanvasGroup>();
        scale = Node.Scale;
    }

    protected override void OnEnable()
    {
        place = Node.Rect!.AnchoredPosition;
        (age, isMoving, isLeaving) = (-delay, true, false);
        Show(0);
    }

    protected override void OnDisable()
    {
        if (isMoving) Show(1);
        isMoving = false;
    }

    /// Goes the way it came and is switched off at its end.
    public void Leave(Action? then = null)
    {
        if (isLeaving) return;
        if (!isMoving) place = Node.Rect!.AnchoredPosition;
        (age, isMoving, isLeaving, whenGone) = (0, true, true, then);
    }

    protected override void Update()
    {
        if (!isMoving) return;
        age += Time.RealDelta;
        var share = Math.Clamp(age / (isLeaving ? OutSeconds : InSeconds), 0, 1);
        Show(isLeaving ? 1 - share : share);
        if (share < 1) return;
        isMoving = false;
        if (!isLeaving) return;
        Node.IsActive = false;
        whenGone?.Invoke();
    }

    void Show(float share)
    {
        // A little beyond the goal and back; on the way out it simply hurries.
        var rest = 1 - share;
        var swing = isLeaving ? share * share : 1 - rest * rest * (1 - 2.2f * share);
        if (group != null) group.alpha = MathF.Min(1, share * 2.5f);
        if (slide == default) Node.Scale = scale * (0.72f + 0.28f * swing);
        else Node.Rect!.AnchoredPosition = place + slide * (1 - swing);
    }
}
