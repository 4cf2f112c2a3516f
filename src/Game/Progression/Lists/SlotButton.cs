using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Progression;

public sealed class SlotButtonModel(BrawlerModel brawler, BrawlerFullnessModel fullness)
{
    public Action<BrawlerModel>? onBrawlerChange;
    public Action<bool>? onNotifChange;
    public Action? onClick;

    public BrawlerFullnessModel fullnessModel { get; } = fullness;

    public BrawlerModel brawlerModel { get; set => Observed.Set(ref field, value, onBrawlerChange); } = brawler;
    public bool hasNotif { get; set => Observed.Set(ref field, value, onNotifChange); }
}

public static class SlotButtonModelFactory
{
    public static SlotButtonModel Create(CharacterSelectData brawler) =>
        new(BrawlerModelCenter.GetModel(brawler), BrawlerFullnessModelFactory.CreateAndCentralize(brawler)) { hasNotif = brawler.HasNotif() };
}

/// A brawler's tile that follows its level, lock and fullness by itself. Without a model it is hidden.
public sealed class SlotButton : Component
{
    public GridButtonViewPresenter tile = null!;
    public SceneNode _fullObject = null!, awayMark = null!;

    SlotButtonModel? _model;

    /// The model may be given another brawler while it is bound.
    BrawlerModel? followed;

    public bool isEnabled => _model != null;

    protected override void Awake()
    {
        tile.button.AddListener(OnClick);
        tile.rootObject.IsActive = isEnabled;
    }

    protected override void OnDestroy() => Unbind();

    public void Bind(SlotButtonModel? model)
    {
        Unbind();
        _model = model;
        tile.rootObject.IsActive = isEnabled;
        ShowFull(model?.fullnessModel.IsFull ?? false);
        if (model == null) return;
        model.onBrawlerChange += Follow;
        model.onNotifChange += ShowNotif;
        model.fullnessModel.OnIsFullChange += ShowFull;
        Follow(model.brawlerModel);
        ShowNotif(model.hasNotif);
    }

    public void Unbind()
    {
        if (_model == null) return;
        StopFollowing();
        _model.onBrawlerChange -= Follow;
        _model.onNotifChange -= ShowNotif;
        _model.fullnessModel.OnIsFullChange -= ShowFull;
        _model = null;
    }

    public void OnClick() => _model?.onClick?.Invoke();

    void Follow(BrawlerModel brawler)
    {
        StopFollowing();
        followed = brawler;
        brawler.onBrawlerLevelChange += ShowLevel;
        brawler.onLockChange += ShowLock;
        tile.ShowBrawler(brawler);
        ShowLevel(brawler.brawlerLevel);
        ShowLock(brawler.isLocked);
    }

    void StopFollowing()
    {
        followed?.onBrawlerLevelChange -= ShowLevel;
        followed?.onLockChange -= ShowLock;
    }

    void ShowLevel(int level) => tile.brawlerLevel.SetTerm("LEVEL_SHORT_FORMAT", level);
    void ShowLock(bool isLocked) => tile.lockObject.IsActive = isLocked;
    void ShowNotif(bool hasNotif) => tile.notifIcon.IsActive = hasNotif;
    void ShowFull(bool isFull) => _fullObject.IsActive = isFull;
}

/// A row of slots that drop in one after another. A slot makes its entrance when it is switched on.
public sealed class GridRow : Component
{
    const float StartDelay = 0.1f;

    public SlotButton[] slots = [];
    public float _slotStartY;
    public float _scrollInterval = 1;

    public void ResetPosition()
    {
        foreach (var slot in slots) slot.Node.Rect!.AnchoredPosition = slot.Node.Rect.AnchoredPosition with { Y = _slotStartY };
    }

    public void HideItems()
    {
        foreach (var slot in slots) slot.Node.IsActive = false;
    }

    public void StartAnimation()
    {
        ResetPosition();
        StartRoutine(Reveal());
    }

    /// For developers.
    public void Test_Animation()
    {
        HideItems();
        StartAnimation();
    }

    IEnumerator<Wait> Reveal()
    {
        yield return Wait.Seconds(StartDelay);
        foreach (var slot in slots.Where(static slot => slot.isEnabled))
        {
            slot.Node.IsActive = true;
            yield return Wait.Seconds(_scrollInterval);
        }
    }
}
