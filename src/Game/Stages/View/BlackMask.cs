using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Stages.View;

/// Darkens the stage during special moves: one mask that all share, which stays until the latest wish is over,
/// or one of one's own.
public sealed class BlackMask : Component
{
    sealed class State
    {
        public BlackMask? Shared;
        public double HideTime;
    }

    Sprite dark = null!;

    protected override void Awake() => dark = Get<Sprite>();

    public static BlackMask CreateNewInstance()
    {
        // Far larger than any play area, so that no edge is ever seen.
        var sprite = new Sprite { picture = Picture.Plain, size = new(60, 40), tint = Color.Parse("#0b0618"), SortingLayer = -1, Enabled = false };
        return App.Current.Add(new("Black Mask") { Components = { sprite, new BlackMask() } }).Get<BlackMask>();
    }

    public static void Show(float opacity, float duration)
    {
        var state = App.Current.State<State>();
        if (!state.Shared.Alive()) state.Shared = CreateNewInstance();
        state.Shared.Show(opacity, duration, autoHide: true);
    }

    public void Show(float opacity, float duration, bool autoHide)
    {
        SetNewInstanceParent();
        dark.tint = dark.tint.WithOpacity(opacity);
        dark.Enabled = true;
        var state = App.State<State>();
        if (!autoHide || state.HideTime >= Time.Now + duration && IsPending(Hide)) return;
        state.HideTime = Time.Now + duration;
        Cancel(Hide);
        Call(Hide, duration);
    }

    public void Hide() => dark.Enabled = false;

    /// Over the area where the fight is now.
    public void SetNewInstanceParent()
    {
        if (AreaBounds.GetActiveAreaBounds() is not { } area) return;
        Node.SetParent(area.Node);
        Node.WorldPosition = area.GetBounds().Center;
    }
}
