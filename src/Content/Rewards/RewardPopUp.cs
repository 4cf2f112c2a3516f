using Tolvane.Content.Interface;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Menus.Widgets;

namespace Tolvane.Content.Rewards;

/// The reward popup: what was won lies on a band across the window.
static class RewardPopUp
{
    const float CellSize = 136;

    public static SceneNode Build()
    {
        var menu = new RewardMenu { rockType = "power", paperType = "speed", techType = "tech" };
        var show = new RewardShow { menu = menu };
        menu.onShown = show.Reveal;
        menu.onClosing = show.SendFlights;
        menu.itemTemplate = Slot(CellSize).Holding(Ui.Sparkles()).Pops().Hidden().Get<RewardItemSlot>();
        var page = Ui.Page("Reward Menu", CanvasLayer.Rewards,
            Ui.Prize("REWARDS", List(menu), Claim(menu).Bind(out SceneNode listClaim)).Hidden().Bind(out menu.panel),
            Ui.Prize("REWARDS", Single(menu), Claim(menu).Bind(out SceneNode singleClaim)).Hidden().Bind(out menu.singleReward),
            WatchAdDialog.Build().Bind(out menu.confirmation));
        show.listButtons = listClaim.Parent!;
        show.singleButtons = singleClaim.Parent!.Holding(
            Ui.AdButton("DOUBLE_REWARD", menu.OnWatchAdButtonDoubleReward, 280, 64).Hidden().Bind(out menu.doubleRewardWatchAd),
            Ui.AdButton("", menu.OnWatchAdButton, 320, 64).Hidden().Bind(out menu.watchAd)
                .Bind(out menu.watchAdText).Bind("video", out menu.watchAdIcon));
        singleClaim.SetAsLastSibling();
        return page.With(menu, show);
    }

    /// A reward cell that tells whose caps it holds when it is pressed. Bind its `RewardItemSlot`.
    public static SceneNode Slot(float size)
    {
        var slot = new RewardItemSlot();
        return Ui.Box("slot", size * 1.1f, size).With(slot).Holding(Ui.Cell(size).Clickable(slot.ShowItem).Bind(out slot.cell));
    }

    static SceneNode Claim(RewardMenu menu) => Ui.MainButton("CLAIM", menu.Close).OnEscape();

    static SceneNode List(RewardMenu menu)
    {
        menu.contentParent = Ui.Layer(new RewardRows()).Named("rewards").In(Ui.Pin(0.5f, 1, 0, 0, 700, RewardRows.ViewHeight));
        var area = new ScrollArea { content = menu.contentParent };
        return Ui.Layer().Holding(
            Ui.Layer(new Image(), new Mask { fadesEnds = true }, area, new ScrollControls()).Named("window").Holding(menu.contentParent),
            Ui.Sign("down", 44).At(620, 160).With(new Motion { keepsHopping = true }).Bind(out menu.moreIndicator));
    }

    static SceneNode Single(RewardMenu menu) => Ui.Layer().Holding(
        Slot(152).At(266, 18).Pops().Bind(out menu.singleItemSlot).Holding(Ui.Sparkles().Bind(out menu.singleItemParticles)),
        Ui.Shout("", 26).At(100, 176, 500, 36).Pops(0.3f).Bind(out menu.singleItemSlot.nameText));
}
