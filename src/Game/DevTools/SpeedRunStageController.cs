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

    public float timeScale = 3;

    protected override void Awake() => BecomePersistentSingle<SpeedRunStageController>();

    /// Again after anything that set the time scale for its own ends.
    public void ApplySpeedRun()
    {
        IsGodMode = true;
        App.Time.Scale = timeScale;
    }
}
