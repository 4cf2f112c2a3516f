using Tolvane.Engine;
using Tolvane.Engine.Input;

namespace Tolvane.Brawlers;

/// The fist on the screen. A finger that lands there strikes at once. It also goes through to the fight, where it may steer or swipe.
public sealed class StrikeButton : Component
{
    public static StrikeButton? Instance => App.Current.Single<StrikeButton>();

    protected override void Awake() => BecomeSingle<StrikeButton>();

    /// Key fingers land there too, but they tap and swipe by themselves.
    public bool IsHitBy(int fingerId)
    {
        var fingers = App.Input.Fingers;
        for (var i = 0; i < fingers.Count; i++)
            if (fingers[i] is { Phase: FingerPhase.Began, IsFromKeys: false } finger && finger.Id == fingerId)
                return Node.Rect!.Contains(Node.ToLocal(finger.Start));
        return false;
    }
}
