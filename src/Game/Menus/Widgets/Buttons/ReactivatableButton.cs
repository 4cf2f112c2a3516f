using Tolvane.Core;

namespace Tolvane.Menus.Widgets;

/// Something that can be switched on, and used once more while it is on.
public interface IReactivatable
{
    bool isActive { get; set; }
    bool CanBeActivated();
    bool CanBeReactivated();
    void Activate();
    void Reactivate();
}

/// Activates its thing when that allows it, whether it is off or already on.
public sealed class ReactivatableButton : ObservableMonoBehavior
{
    public IReactivatable? reactivatable;
    public ReactivatableButtonViewPresenter? _viewPresenter;
    public CustomButton customButton = null!;

    protected override void Awake() => RegisterActions();
    protected override void Start() => ObservableStart();

    public void RegisterActions() => customButton.button.AddListener(OnClick);

    public void OnClick()
    {
        if (reactivatable is not { } thing) return;
        if (thing.isActive ? thing.CanBeReactivated() : thing.CanBeActivated()) thing.Activate();
    }
}
