using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Engine.Sound;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Five seconds to come back, and then the choice between another try and the map.
static class GameOverScreen
{
    public static IEnumerable<SceneNode> Build()
    {
        var menu = new GameOverMenu { clipSfx = App.Current.State<Blows>().Sound("countdown") };
        menu.revivePanel = Offer(menu);
        menu.gameOverPanel = End(menu);
        yield return new("game over")
        {
            Components = { new Canvas { layer = CanvasLayer.PopUps }, menu },
            Children = { menu.revivePanel, menu.gameOverPanel }
        };
    }

    static SceneNode Offer(GameOverMenu menu)
    {
        var gems = Ui.Button("GET UP", Look.GoldTone, menu.ReviveGems, 230, 84, price: "5", icon: "gems");
        var panel = Ui.PopUp("NOT YET!", "", [Ui.Button("GIVE UP", Look.QuietTone, menu.OnCountdownEnd, 170),
            Ui.Button("GET UP", Look.TealTone, menu.ReviveWatchAd, 210, icon: "video"), gems], width: 700, height: 400);
        var count = Ui.Title("5", 150);
        count.Rect = new() { AnchoredPosition = new(130, 20), SizeDelta = new(260, 170) };
        count.Get<Text>().lower = Look.Gold;
        count.Get<Text>().outline = Look.Ink;
        var left = Ui.Title("", 20, Across.Right, Look.Quiet);
        left.Rect = Ui.Pin(1, 1, -50, -50, 120, 26);
        panel.Children[0].Children.Add(new("face")
        {
            Rect = new() { AnchoredPosition = new(-130, 22), SizeDelta = new(270, 230) },
            Components = { new FigureImage { focus = "head", motion = "flinch", zoom = 1.7f, isFramed = true, slant = 14,
                catchesTouches = false }, new FollowsBrawler() },
        });
        panel.Children[0].Children.Add(count);
        panel.Children[0].Children.Add(left);
        (menu.countdownTimerText, menu.reviveCountText, menu.reviveGemCostText) = (count.Get<Text>(), left.Get<Text>(),
            gems.FindChild("price")!.Get<Text>());
        panel.IsActive = false;
        return panel;
    }

    static SceneNode End(GameOverMenu menu)
    {
        menu.homeButton = Ui.Button("MAP", Look.QuietTone, menu.Home, 190, 84);
        menu.refundButton = Ui.Button("+2 <sprite=energy>", Look.TealTone, menu.ShowAdWatch, 180, 84, icon: "video");
        var kills = Ui.Title("", 40, Across.Left, Look.Gold);
        kills.Rect = Ui.Inside(60, 0, 0, 0);
        menu.textEndlessKillCount = kills.Get<Text>();
        var title = Ui.Title("GAME OVER", 130);
        title.Rect = new() { AnchoredPosition = new(0, 110), SizeDelta = new(690, 160) };
        (title.Get<Text>().lower, title.Get<Text>().outline) = (Look.Hot, Look.Ink);
        title.Components.Add(new Entrance());
        var words = Ui.Words("GAME OVER HINT", 24, Across.Middle, Look.Quiet);
        words.Rect = new() { AnchoredPosition = new(0, 10), SizeDelta = new(700, 60) };
        return new("end")
        {
            IsActive = false,
            Rect = UiRect.Fill(),
            Components = { new Shade(), new SoundSource { Clip = App.Current.Sounds["defeat"], playsWhenEnabled = true } },
            Children =
            {
                title, words,
                new("kills") { Rect = new() { AnchoredPosition = new(0, -190), SizeDelta = new(170, 60) },
                    Children = { new("skull") { Rect = Ui.Pin(0, 0.5f, 0, 0, 50, 50), Components = { new Icon { name = "skull" } } }, kills } },
                new("buttons")
                {
                    Rect = new() { AnchoredPosition = new(0, -90), SizeDelta = new(740, 90) },
                    Components = { new Row { alignment = new(0.5f), gap = new(18, 0) } },
                    Children = { menu.homeButton, menu.refundButton, Ui.OnEnter(Ui.Button("TRY AGAIN", Look.GoldTone, menu.Retry, 290, 84,
                        icon: "refresh")) },
                },
            },
        };
    }
}
