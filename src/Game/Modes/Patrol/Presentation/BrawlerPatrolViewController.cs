using Tolvane.Core;
using Tolvane.Core.Wiring;
using Tolvane.Engine;

namespace Tolvane.Modes;

public sealed class BrawlerPatrolViewModel
{
    public Action<bool>? onVisibleChange { get; set; }
    public Action<double>? onEarningsChange { get; set; }
    public Action<int>? onHourlyGoldChange { get; set; }
    public Action<TimeSpan>? onPatrolDurationChange { get; set; }
    public Action<Dictionary<string, IGoldSourceDisplay>>? onGoldSourceDisplays { get; set; }

    public Action? onCloseButtonClick { get; set; }
    public Action? onClaimButtonClick { get; set; }
    public Action? onQuickPatrolButtonClick { get; set; }

    public bool isVisible { get; set => Observed.Set(ref field, value, onVisibleChange); }
    public double earnings { get; set => Observed.Set(ref field, value, onEarningsChange); }
    public int hourlyGold { get; set => Observed.Set(ref field, value, onHourlyGoldChange); }
    public TimeSpan patrolDuration { get; set => Observed.Set(ref field, value, onPatrolDurationChange); }
    public Dictionary<string, IGoldSourceDisplay> goldSourceDisplays { get; set => Observed.Set(ref field, value, onGoldSourceDisplays); } = [];
}

/// Keeps the patrol screen's model up to date and answers its buttons.
public sealed class BrawlerPatrolViewController : Component
{
    public BrawlerPatrolViewPresenter _vp = null!;
    public BrawlerPatrolController _controller = null!;
    public BrawlerPatrolViewConfig _config = null!;
    public QuickPatrolViewController _quickPatrolViewController = null!;

    readonly BrawlerPatrolViewModel _viewModel = new();
    Dictionary<string, IGoldSource> sources = [];

    /// Of locked sources too.
    Dictionary<string, IGoldSourceDisplay> displays = [];

    protected override void Start()
    {
        var patrol = GenericModelContainer.Default.Find<BrawlerPatrolModel>("")!;
        sources = patrol.goldRateModel.goldSources;
        foreach (var source in sources.Values)
        {
            source.onUnlockChange += OnUnlockChange;
            source.onHourlyGoldChange += OnSourceRateChange;
        }

        _viewModel.earnings = patrol.earningModel.earnedGold;
        _viewModel.patrolDuration = patrol.earningModel.patrolDuration;
        _viewModel.hourlyGold = patrol.goldRateModel.hourlyGold;
        RebuildDisplays();
        _viewModel.onCloseButtonClick = () => _viewModel.isVisible = false;
        _viewModel.onClaimButtonClick = () => _controller.ClaimEarnings(onSuccess: null, PatrolTexts.Toast);
        _viewModel.onQuickPatrolButtonClick = _quickPatrolViewController.Show;

        patrol.earningModel.onEarnedGoldChange += gold => _viewModel.earnings = gold;
        patrol.earningModel.onPatrolDurationChange += duration => _viewModel.patrolDuration = duration;
        patrol.goldRateModel.onHourlyGoldChange += gold => _viewModel.hourlyGold = gold;
        _vp.Bind(_viewModel);
    }

    protected override void OnDestroy()
    {
        ReleaseDisplays();
        foreach (var source in sources.Values)
        {
            source.onUnlockChange -= OnUnlockChange;
            source.onHourlyGoldChange -= OnSourceRateChange;
        }
    }

    public void Show()
    {
        // The language may have changed since their texts were written.
        RebuildDisplays();
        _viewModel.isVisible = true;
    }

    void OnUnlockChange(bool unlocked) => RebuildDisplays();
    void OnSourceRateChange(string id, int gold) => _viewModel.goldSourceDisplays.GetValueOrDefault(id)?.hourlyGold = gold;

    /// A source without a display earns, but is not listed.
    void RebuildDisplays()
    {
        ReleaseDisplays();
        displays = _config.GetGoldSourceDisplays();
        Dictionary<string, IGoldSourceDisplay> listed = [];
        foreach (var (id, source) in sources)
        {
            if (!source.unlocked || !displays.TryGetValue(id, out var display)) continue;
            display.hourlyGold = source.hourlyGold;
            listed.Add(id, display);
        }
        _viewModel.goldSourceDisplays = listed;
    }

    void ReleaseDisplays()
    {
        foreach (var display in displays.Values.OfType<IDisposable>()) display.Dispose();
    }
}
