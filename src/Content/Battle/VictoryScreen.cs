using Tolvane.Combat;
using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Content.Startup;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Services;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Who won, with how many stars, and what it brought.
static class VictoryScreen
{
    const int MostRewards = 4;

    public static PanelEntry Entry => PanelEntry.Of<VictoryMenu>("victory", Build, ShowSample);

    public static SceneNode Build()
    {
        var sounds = App.Current.State<Blows>();
        var share = new ShareManager { shareRewardAmount = 2, shutter = sounds.Sound("item") };
        var menu = new VictoryMenu
        {
            shareManager = share,
            fanfare = sounds.Sound("victory"),
            starSound = sounds.Sound("star"),
            itemSound = sounds.Sound("item"),
            hardMode_star = "starHard",
            hardMode_difficultyColor = Look.Hot,
            fillSlot = static (slot, item) => slot.Get<ItemCell>().Show(item),
        };
        return Ui.Page("victory", CanvasLayer.PopUps,
            Ui.Night().Hidden().Bind(out menu.panel).Holding(Winner(menu), Result(menu, share), ShareButton(share))).With(menu, share);
    }

    static SceneNode Winner(VictoryMenu menu) => Ui.Show(
        Ui.Band(Look.Hot),
        Ui.Shadow(290, 462, 480),
        Ui.Figure("", 1.06f, "victory").At(290, 462, 0, 0).Bind(out menu.portraitImage),
        Ui.Slab(Look.InkTone, 0).At(40, 468, 420, 72).Turned(2).Holding(
            new SceneNode("element") { Rect = Ui.Sized(60, 60), Components = { new Image() } }.At(18, 6).Bind(out menu.brawlerType),
            Ui.Title("", 46, Across.Left).At(86, 0, 196, 72).Bind(out menu.characterNameTxt),
            Ui.Title("", 26, Across.Right, Look.Gold).At(284, 0, 110, 72).Bind(out menu.characterLvlTxt)));

    static SceneNode Result(VictoryMenu menu, ShareManager share)
    {
        menu.stars = [Star(), Star(), Star()];
        menu.rewardItemSlots = [.. Enumerable.Range(0, MostRewards).Select(static _ => Ui.Cell(70).Pops().Hidden())];
        var rewards = Ui.Row(8, [Gold(menu), .. menu.rewardItemSlots]).At(20, 384, 600, 76);
        var buttons = Ui.Row(2,
            // Enter reaches it only when there is no next stage.
            Ui.Button("MAP", Look.QuietTone, menu.BackToOverworld, 130, 64).OnEnter().Pops().Bind(out menu.confirmButton),
            Ui.AdButton("DOUBLE GOLD", menu.PlayRewardedAds, 244, 64).Pops().Bind(out menu.adsButton),
            Ui.MainButton("NEXT STAGE", menu.LoadNextStage, 256).Pops().Bind(out menu.nextButton)).At(0, 476, 634, 84);
        // In a shared picture the game's name takes the place of what one can press.
        share.hidden = [rewards, buttons];
        return Ui.Desk(
            Ui.Shout("", 62, lower: Look.Gold).At(60, 12, 520, 68).Bind(out menu.stageNumText),
            Ui.Title("", 22, color: Look.Quiet).At(60, 76, 520, 26).Bind(out menu.difficultyText),
            Ui.Row(10, menu.stars.Select(static star => Ui.Sign("starEmpty", 112).Holding(star))).At(60, 104, 520, 116),
            Ui.Column(6,
                Goal("STAGE CLEARED").Bind(out menu.clearStageRate),
                Goal("UNDER MINS FORMAT").Bind(out menu.under3MinsRate)
                    .Holding(Ui.Title("", 22, Across.Right, Look.Gold).At(400, 0, 80, 44).Bind(out menu.clearTimeText)),
                Goal("NO REVIVE").Bind(out menu.noReviveRate)).At(60, 226, 520, 144),
            rewards,
            buttons,
            Ui.Layer(new Logo { size = 130 }).At(40, 390, 560, 150).Hidden().Bind(out share.shareView));
    }

    static SceneNode Star() => Ui.Sign("star", 112).With(new Entrance { startScale = new(2.2f), fades = true, flashes = true });

    static SceneNode Goal(string term)
    {
        var rating = new RatingBar();
        return Ui.Slab(Look.RowTone, 3).Sized(500, 44).With(rating).Holding(
            Ui.Title(term, 23, Across.Left).At(60, 0, 336, 44).Bind(out rating.text),
            Ui.Sign("star", 38).At(12, 3).Pops().Bind(out rating.completeDisplay),
            Ui.Sign("gems", 34).At(14, 5).Bind(out rating.gemDisplay));
    }

    static SceneNode Gold(VictoryMenu menu) =>
        Ui.Slab(Look.InkTone, 0, Look.SoftSlant).Sized(220, 70).Bind(out menu.coinsContainer).Holding(
        Ui.Sign("gold", 56).At(12, 7),
        Ui.Number(0, 44, color: Look.Gold).Inset(70, 0, 16, 0).Bind(out menu.coinsText));

    static SceneNode ShareButton(ShareManager share) => Ui.IconButton("camera", Look.VioletTone, share.ShareView, 58)
        .Placed(new(0, 0, 58, 46)).OnKey(Key.F12).Pops().Hidden().Bind(out share.shareButton)
        .Holding(Ui.Tag($"+{share.shareRewardAmount} <sprite=gems>", Look.InkTone, 76, 30).At(-12, 56));

    static void ShowSample(VictoryMenu menu)
    {
        menu.panel.IsActive = true;
        menu.portraitImage.figure = "teyan";
        menu.brawlerType.picture = WeaknessTriangle.GetIcon(WeaknessTriangle.Element.PAPER);
        menu.characterNameTxt.Term = "Teyan";
        menu.characterLvlTxt.Content = "Lvl 120";
        menu.stageNumText.SetTerm(LocalizationTermConstants.STAGE_CLEAR_FORMAT, "2-10");
        menu.difficultyText.SetTerm(LocalizationTermConstants.MODE_FORMAT, new LocalizedString("EASY"));
        menu.under3MinsRate.text.SetTerm(LocalizationTermConstants.UNDER_MINS_FORMAT, 3);
        menu.clearTimeText.Content = "2:41";
        menu.SetInitialStars(2);
        menu.clearStageRate.SetDisplay(completed: true);
        menu.under3MinsRate.SetDisplay(completed: true);
        menu.noReviveRate.SetDisplay(completed: false);
        menu.coinsText.Set(12480);
        menu.rewardItemSlots[0].Get<ItemCell>().Show("caps", "8");
        menu.rewardItemSlots[1].Get<ItemCell>().Show("gems", "2", rarity: 1);
        foreach (var slot in menu.rewardItemSlots[..2]) slot.IsActive = true;
        menu.shareManager.Initialize("sample", "share:VictoryScreen", hasShareLimit: false);
    }
}
