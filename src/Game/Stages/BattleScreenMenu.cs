using Tolvane.Engine;

namespace Tolvane.Stages;

/// Lays out the battle screen.
public sealed class BattleScreenMenu : Component
{
    sealed class State
    {
        public bool IsBurstUnlock;
    }

    public static bool isBurstUnlock
    {
        get => App.Current.State<State>().IsBurstUnlock;
        set => App.Current.State<State>().IsBurstUnlock = value;
    }
}

/// The count of a burst's damage on the battle screen.
public sealed class BurstComboDisplay : Component
{
    public void ShowBurstDamage(int current, int previous) { }
    public void OnEnd() { }
}
