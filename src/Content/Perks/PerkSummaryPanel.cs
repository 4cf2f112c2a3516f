using Tolvane.Content.Battle;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Roguelite;

namespace Tolvane.Content.Perks;

/// The run's perks as a list with two tabs.
static class PerkSummaryPanel
{
    public static SceneNode Build()
    {
        var summary = new PerkSummaryContainer();
        var tabs = new ToggleGroup();
        var dialog = Ui.Dialog("PERK_SUMMARY", 660, 540, summary.CloseViewSummary,
            Ui.Row(10,
                Ui.Tab("PERK_TAB_STATS", tabs, isOn: true, width: 250).OnKey(Key.Left).Bind(out summary._statsToggle),
                Ui.Tab("PERK_TAB_SPECIAL", tabs, width: 250).OnKey(Key.Right).Bind(out summary._specialToggle)).With(tabs).At(40, 56, 600, 56),
            Ui.List(Row().Hidden().Bind(out summary.rowTemplate)).At(44, 122, 566, 392).Bind("content", out summary._attributePerkCollection),
            Ui.Box("empty", 480, 260).At(90, 170).Hidden().Bind(out summary.emptyNote).Holding(
                Ui.Sign("perkCards", 150).At(165, 0),
                Ui.Sentence("", color: Look.Quiet).At(0, 164, 480, 70).Bind(out summary.emptyText)));
        dialog.Holding(Owner().Bind(out var owner));
        owner.SetAsFirstSibling();
        dialog.FindChild("close")!.OnKey(Key.Tab);
        return Ui.Page("perk summary", CanvasLayer.PopUps, dialog).Set<Canvas>(static canvas => canvas.order = 10).With(summary);
    }

    /// The brawler whose perks these are: beside the plate, or looking over it in an upright window.
    static SceneNode Owner() => Ui.Box("owner", 0, 0).Placed(Spot.Middle(-478, 250), Spot.Middle(0, -170)).Slides(-160, 0).Holding(
        Ui.Glow(Color.Parse("#e0306cb0")).At(-300, -500, 600, 600),
        Ui.Rays("#8a4a3c", 0, -210, 620),
        Ui.Shadow(0, 0, 340),
        Ui.Figure("teyan", 0.8f).At(0, 0, 0, 0).With(new FollowsBrawler()));

    static SceneNode Row()
    {
        var row = new AttributePerkContainer { _positive = Look.Energy, _negative = Look.TooDear, _neutral = Look.Words };
        return Ui.Slab(Look.PanelTone, 4, Look.SoftSlant).Named("row").Sized(560, 70).With(row).Holding(
            Ui.Sign("", 66).At(14, 2).Bind(out row._perkIcon),
            Ui.Sentence("", 24, Across.Left).At(92, 6, 320, 58).Bind(out row._perkName),
            Ui.Title("", 32, Across.Right).At(412, 6, 126, 58).Bind(out row._valueText));
    }
}
