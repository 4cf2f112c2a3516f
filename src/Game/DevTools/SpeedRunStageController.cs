using Tolvane.Brawlers.Autoplay;
using Tolvane.Core.Wiring;
using Tolvane.Engine;
using Tolvane.Roguelite;
using Tolvane.Stages;

namespace Tolvane.DevTools;

/// Lets those who build the game run through it: nobody hurts the brawler, his blows fell everybody, the clock runs fast, and the
/// machine plays. It lives as long as it is wanted, over all stages.
public sealed class SpeedRunStageController : Component
{
    public const float TimeScale = 15;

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

    /// Switching it on twice makes no second one.
    public static void Switch(bool isOn)
    {
        if (isOn && instance == null) App.Current.Add(new("SpeedRunner") { Components = { new SpeedRunStageController() } });
        else if (!isOn) instance?.Node.Destroy();
    }

    bool isInCharge;

    protected override void Awake()
    {
        if (!(isInCharge = BecomePersistentSingle<SpeedRunStageController>())) return;
        // At every section, since something else may have set the clock meanwhile.
        Subscribe<StageSectionStartSignal>(_ => ApplySpeedRun());
    }

    protected override void Start()
    {
        if (IsInSession()) ApplySpeedRun();
    }

    /// Slow motion after a heavy blow ends at the normal speed.
    protected override void Update()
    {
        if (IsGodMode && App.Time.Scale == 1) ApplySpeedRun();
    }

    protected override void OnDestroy()
    {
        if (!isInCharge) return;
        ResetTimeScale();
        IsGodMode = false;
    }

    public static bool IsInSession() => GenericModelContainer.Default.Find<StageSessionModel>("") is { IsInitialized: true };

    public void ApplySpeedRun()
    {
        IsGodMode = true;
        App.Time.Scale = TimeScale;
        App.Find<AutoplayController>()?.SetEnable(true);
    }

    public void ResetTimeScale() => App.Time.Scale = 1;
}
