using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Progression;
using static Tolvane.Core.Localization.LocalizationTermConstants;

namespace Tolvane.Economy;

public readonly record struct RequestUnlockShopSlotEvent(ShopEntry shopEntry, ItemAmountPair unlockCost);

/// Every setter notifies, also when the value is unchanged.
public sealed class ConfirmationViewModel
{
    public Action<bool>? onVisibleChange;
    public Action<string>? onTitleChange, onMessageChange;
    public Action? onConfirm, onCancel;

    public bool isVisible { get; set => Set(ref field, value, onVisibleChange); }
    public string title { get; set => Set(ref field, value, onTitleChange); } = "";
    public string message { get; set => Set(ref field, value, onMessageChange); } = "";

    static void Set<T>(ref T stored, T value, Action<T>? onChange)
    {
        stored = value;
        onChange?.Invoke(value);
    }
}

/// Asks before a slot of the vending machine is opened for gems.
public sealed class ConfirmationPresenter : Component
{
    public ConfirmationView view = null!;

    RequestUnlockShopSlotEvent currentEvent;

    public ConfirmationViewModel viewModel { get; } = new();

    protected override void Awake()
    {
        viewModel.onCancel += OnCancel;
        viewModel.onConfirm += OnConfirm;
        view.Bind(viewModel);
    }

    protected override void Start() => SubscribeToRequestUnlockShoSlotEvent();

    public void SubscribeToRequestUnlockShoSlotEvent() => Subscribe<RequestUnlockShopSlotEvent>(OnRequestUnlockShopSlot);

    public void OnRequestUnlockShopSlot(RequestUnlockShopSlotEvent request)
    {
        currentEvent = request;
        viewModel.title = GetLocalized("VENDO_UNLOCK_TITLE");
        viewModel.message = string.Format(GetLocalized("VENDO_UNLOCK"), request.unlockCost.amount, request.unlockCost.inventoryItem.GetLocalName());
        viewModel.isVisible = true;
    }

    public void OnConfirm()
    {
        currentEvent.shopEntry.UnlockShopEntry();
        viewModel.isVisible = false;
    }

    public void OnCancel() => viewModel.isVisible = false;
}

public sealed class ConfirmationView : Component
{
    public Canvas rootCanvas = null!;
    public Text title = null!, message = null!;
    public Button confirmButton = null!, cancelButton = null!;

    /// Played each time the dialog appears.
    public Entrance entrance = null!;

    ConfirmationViewModel? viewModel;
    BackButtonHandler? backHandler;

    protected override void Start()
    {
        confirmButton.AddListener(OnConfirm);
        cancelButton.AddListener(OnCancel);
        backHandler = cancelButton.Find<BackButtonHandler>() ?? cancelButton.Node.Add<BackButtonHandler>();
        UpdateBackHandler();
    }

    protected override void OnDestroy() => Unbind();

    public void Bind(ConfirmationViewModel model)
    {
        viewModel = model;
        model.onVisibleChange += OnVisibleChange;
        model.onTitleChange += OnTitleChange;
        model.onMessageChange += OnMessageChange;
        OnVisibleChange(model.isVisible);
        OnTitleChange(model.title);
        OnMessageChange(model.message);
    }

    public void Unbind()
    {
        if (viewModel == null) return;
        viewModel.onVisibleChange -= OnVisibleChange;
        viewModel.onTitleChange -= OnTitleChange;
        viewModel.onMessageChange -= OnMessageChange;
        viewModel = null;
    }

    public void OnVisibleChange(bool isVisible)
    {
        rootCanvas.Enabled = isVisible;
        if (isVisible) entrance.Play();
        UpdateBackHandler();
    }

    public void OnTitleChange(string text) => title.Content = text;
    public void OnMessageChange(string text) => message.Content = text;
    public void OnConfirm() => viewModel?.onConfirm?.Invoke();
    public void OnCancel() => viewModel?.onCancel?.Invoke();

    /// A handler listens to the back key while it is enabled.
    public void UpdateBackHandler() => backHandler?.Enabled = rootCanvas.Enabled;
}
