using Tolvane.Engine;

namespace Tolvane.Stages;

/// The battle pause. It is a flag that every part of the fight looks at; no clock stands still for it.
public sealed class PauseButton : Component
{
    sealed class State
    {
        public bool IsPaused;
        public Action? OnPause;
    }

    public static bool isPaused
    {
        get => App.Current.State<State>().IsPaused;
        set
        {
            var state = App.Current.State<State>();
            if (value && !state.IsPaused) state.OnPause?.Invoke();
            state.IsPaused = value;
        }
    }

    public static event Action OnPause
    {
        add => App.Current.State<State>().OnPause += value;
        remove => App.Current.State<State>().OnPause -= value;
    }
}
