using Tolvane.Core;
using Tolvane.Core.Wiring;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Services;

namespace Tolvane.Modes;

public sealed class QuickPatrolViewModel
{
    public Action<bool>? onVisibleChange { get; set; }
    public Action<int>? onGoldChange { get; set; }
    public Action<uint>? onRemainingWatchAdChange { get; set; }
    public Action<uint>? onRemainingUseTicketChange { get; set; }

    public Action? onUseTicketButton { get; set; }
    public Action? onWatchAdButton { get; set; }
    public Action? onCloseButton { get; set; }

    public bool isVisible { get; set => Observed.Set(ref field, value, onVisibleChange); }
    public int equivalentHours { get; set; }
    public int gold { get; set => Observed.Set(ref field, value, onGoldChange); }
    public uint remainingWatchAd { get; set => Observed.Set(ref field, value, onRemainingWatchAdChange); }
    public uint remainingUseTicket { get; set => Observed.Set(ref field, value, onRemainingUseTicketChange); }
    public uint watchAdLimit { get; set; }
    public uint useTicketLimit { get; set; }
}

/// Keeps the quick patrol window's model up to date and answers its buttons.
public sealed class QuickPatrolViewController : Component
{
    public QuickPatrolViewPresenter _vp = null!;
    public BrawlerPatrolController _patrolController = null!;
    public QuickPatrolController _quickPatrolController = null!;

    readonly QuickPatrolViewModel _viewModel = new();
    QuickPatrolModel _quickPatrolModel = null!;

    public QuickPatrolViewModel viewModel => _viewModel;

    protected override void Start()
    {
        _quickPatrolModel = GenericModelContainer.Default.Find<QuickPatrolModel>("")!;
        _viewModel.equivalentHours = _quickPatrolModel.equivalentHours;
        _viewModel.gold = _quickPatrolModel.gold;
        _viewModel.remainingWatchAd = _quickPatrolModel.remainingWatchAd;
        _viewModel.remainingUseTicket = _quickPatrolModel.remainingUseTicket;
        _viewModel.watchAdLimit = _quickPatrolModel.watchAdLimit;
        _viewModel.useTicketLimit = _quickPatrolModel.useTicketLimit;
        _quickPatrolModel.onRemainingWatchAdChange += uses => _viewModel.remainingWatchAd = uses;
        _quickPatrolModel.onRemainingUseTicketChange += uses => _viewModel.remainingUseTicket = uses;
        _viewModel.onUseTicketButton = () => _quickPatrolController.QuickPatrolViaTickets(Hide, PatrolTexts.Toast);
        _viewModel.onWatchAdButton = () => _quickPatrolController.QuickPatrolViaWatchAd(OnAdSuccess, OnAdFail);
        _viewModel.onCloseButton = Hide;
        _vp.Bind(_viewModel);
    }

    public void Show() => _viewModel.isVisible = true;

    void Hide() => _viewModel.isVisible = false;

    void OnAdSuccess()
    {
        LoadingScreen.Close();
        Hide();
    }

    static void OnAdFail(string term)
    {
        LoadingScreen.Close();
        PatrolTexts.Toast(term);
    }
}

public sealed class QuickPatrolViewPresenter : Component
{
    public SceneNode _rootCanvas = null!;
    public Text _info = null!, _gold = null!, _remainingUseTicket = null!, _remainingWatchAd = null!;
    public Button _closeButton = null!, _watchAdButton = null!, _useTicketButton = null!;

    /// A term with a place for the minutes that one use is worth.
    public string _infoFormat = "";

    QuickPatrolViewModel? _model;
    BackButtonHandler? _backHandler;

    protected override void Start()
    {
        _closeButton.AddListener(() => _model?.onCloseButton?.Invoke());
        _watchAdButton.AddListener(() => _model?.onWatchAdButton?.Invoke());
        _useTicketButton.AddListener(() => _model?.onUseTicketButton?.Invoke());
        _backHandler = _closeButton.Find<BackButtonHandler>();
    }

    public void Bind(QuickPatrolViewModel model)
    {
        UnBind();
        _model = model;
        model.onVisibleChange += SetVisible;
        model.onGoldChange += ShowGold;
        model.onRemainingWatchAdChange += ShowAdUses;
        model.onRemainingUseTicketChange += ShowTicketUses;
        _info.SetTerm(_infoFormat, model.equivalentHours * 60);
        SetVisible(model.isVisible);
        ShowGold(model.gold);
        ShowAdUses(model.remainingWatchAd);
        ShowTicketUses(model.remainingUseTicket);
    }

    public void UnBind()
    {
        if (_model == null) return;
        _model.onVisibleChange -= SetVisible;
        _model.onGoldChange -= ShowGold;
        _model.onRemainingWatchAdChange -= ShowAdUses;
        _model.onRemainingUseTicketChange -= ShowTicketUses;
        _model = null;
    }

    void SetVisible(bool isVisible)
    {
        _watchAdButton.Find<AdButton>()?.UpdateDisplay();
        if (isVisible) PatrolWindow.Open(_rootCanvas);
        else PatrolWindow.Close(_rootCanvas, _backHandler);
    }

    void ShowGold(int gold) => _gold.Content = $"{gold}";
    void ShowAdUses(uint uses) => _remainingWatchAd.Content = $"{uses}/{_model!.watchAdLimit}";
    void ShowTicketUses(uint uses) => _remainingUseTicket.Content = $"{uses}/{_model!.useTicketLimit}";
}
