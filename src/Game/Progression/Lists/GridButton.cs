using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Progression;

public sealed class BrawlerButtonModel
{
    public required BrawlerModel brawlerModel { get; set; }
    public bool hasNotif { get; set; }
    public CharacterButton.ButtonType buttonType { get; set; }
    public Action? onClick { get; set; }
}

public static class BrawlerButtonModelFactory
{
    /// A lent brawler has a model of its own, since the shared one holds the player's level.
    public static BrawlerButtonModel Create(CharacterSelectData brawler, bool isTrial)
    {
        var model = isTrial ? BrawlerModelFactory.Create(brawler) : BrawlerModelCenter.GetModel(brawler);
        model.isTrial = isTrial;
        return new()
        {
            brawlerModel = model,
            hasNotif = !isTrial && brawler.HasNotif(),
            buttonType = CharacterButton.ButtonType.STAGE_SCREEN,
        };
    }
}

/// A brawler's tile: portrait, element, name and level, with its marks.
public sealed class GridButtonViewPresenter : Component
{
    public SceneNode rootObject = null!;
    public Image mainBg = null!, brawlerOrb = null!;
    public FigureImage brawlerIcon = null!;
    public Text brawlerName = null!, brawlerLevel = null!;
    public SceneNode notifIcon = null!, lockObject = null!;
    public SceneNode? trial;
    public Button button = null!;

    /// For a tile that shows the element in a way of its own.
    public Action<WeaknessTriangle.Element>? onElementShown;

    public void ShowBrawler(BrawlerModel model)
    {
        brawlerOrb.picture = model.orbIcon;
        brawlerName.Content = model.brawlerName;
        mainBg.picture = model.mainBg;
        brawlerIcon.figure = model.brawlerIcon;
        onElementShown?.Invoke(model.element);
    }

    /// Keeps the level text up to date, for this brawler only.
    public void Follow(BrawlerModel model)
    {
        StopWatching();
        Watch(model.onBrawlerLevelChange, ShowLevel);
    }

    void ShowLevel(int level) => brawlerLevel.SetTerm("LEVEL_SHORT_FORMAT", level);
}

/// Fills a tile as soon as it is made.
public sealed class GridButtonController
{
    readonly BrawlerButtonModel _model;
    readonly GridButtonViewPresenter _view;

    public GridButtonController(BrawlerButtonModel model, GridButtonViewPresenter view)
    {
        _model = model;
        _view = view;
        Wrap();
    }

    public void Wrap()
    {
        var brawler = _model.brawlerModel;
        _view.ShowBrawler(brawler);
        _view.Follow(brawler);
        _view.lockObject.IsActive = brawler.isLocked && !brawler.isTrial;
        // It says that the brawler can grow, so it leads only to where he does.
        _view.notifIcon.IsActive = _model.hasNotif && _model.buttonType == CharacterButton.ButtonType.FIGHTER_SCREEN;
        _view.trial?.IsActive = brawler.isTrial;
        _view.button.RemoveAllListeners();
        _view.button.AddListener(() => _model.onClick?.Invoke());
    }
}
