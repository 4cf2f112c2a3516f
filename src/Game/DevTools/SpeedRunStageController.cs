using Tolvane.Engine;

namespace Tolvane.DevTools;

/// Lets those who build the game run through it.
public sealed class SpeedRunStageController : Component
{
    sealed class State
    {
        public bool IsGodMode;
    }

    public static SpeedRunStageController? instance => App.Current.Single<SpeedRunStageController>();

    public static bool IsGodMode
    {
        get => App.Current.State<State>().IsGodMode;
        set => App.Current.State<State>().IsGodMode = value;
    }

    /// Its own pace again, after something else set the time.
    public void ApplySpeedRun() { }

    protected override void Awake() => BecomePersistentSingle<SpeedRunStageController>();
}
