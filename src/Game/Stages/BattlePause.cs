using Tolvane.Engine;

namespace Tolvane.Stages;

/// Who holds the battle: an open menu, the count after a revival, an ad, the loading overlay. It stands still until the last of them
/// lets go. Holders let go when they are destroyed, so that none outlasts its battle.
public sealed class BattlePause
{
    readonly HashSet<object> holders = [];
    bool isHeld;

    /// Just before the battle stops, and just before it goes on.
    public event Action? OnPause, OnResume;

    public static BattlePause Current => App.Current.State<BattlePause>();

    /// Every part of the fight looks at this; no clock stands still for it.
    public static bool IsOn => Current.isHeld;

    /// For routines of the fight, in place of `Wait.Seconds`: only seconds in which it goes on count.
    public static IEnumerable<Wait> Pass(float seconds)
    {
        var time = App.Current.Time;
        var due = time.Now + seconds;
        do
        {
            yield return Wait.Frame;
            if (IsOn) due += time.Delta;
        }
        while (!time.HasCome(due));
    }

    /// Refused once the fight is over, so that no victory is ever frozen.
    public bool Hold(object holder)
    {
        if (BaseStage.IsFightOver) return false;
        OnPause?.Invoke();
        holders.Add(holder);
        isHeld = true;
        return true;
    }

    /// Does nothing for one who did not hold it.
    public void LetGo(object holder)
    {
        if (!holders.Remove(holder) || holders.Count > 0) return;
        OnResume?.Invoke();
        isHeld = false;
    }
}
