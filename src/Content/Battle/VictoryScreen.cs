using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Progression;
using Tolvane.Services;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Who won, with how many stars, and what it brought.
static class VictoryScreen
{
    const int MostRewards = 3;

    public static IEnumerable<SceneNode> Build()
    {
        var sounds = App.Current.State<Blows>();
        var menu = new VictoryMenu
        {
            fanfare = sounds.Sound("victory"),
            starSound = sounds.Sound("star"),
            itemSound = sounds.Sound("item"),
            hardMode_star = "starHard",
            hardMode_difficultyColor = Look.Hot
        };
        var panel = new SceneNode("panel")
        {
            IsActive = false,
            Rect = UiRect.Fill(),
            Components = { new MenuBackground { band = Look.Hot }, new CanvasGroup() },
            Children = { Winner(menu), Result(menu) },
        };
        menu.panel = panel;
        menu.shareManager = Share(panel);
        yield return new("victory")
        {
            Components = { new Canvas { layer = CanvasLayer.PopUps }, menu, menu.shareManager },
            Children = { panel }
        };
    }

    /// The result itself is the picture: the game's name takes the place of what one can press.
    static ShareManager Share(SceneNode panel)
    {
        var share = new ShareManager { shutter = App.Current.State<Blows>().Sound("item") };
        var hint = Ui.Words($"+{share.shareRewardAmount} <sprite=gems>", 22, Across.Middle);
        hint.Rect = Ui.Pin(0.5f, 0, 0, -32, 90, 30);
        hint.Components.Add(new OutsideLayout());
        share.shareButton = Ui.IconButton("camera", Look.VioletTone, share.ShareView, 58);
        share.shareButton.Rect = Ui.Pin(1, 1, -18, -18, 66, 58);
        share.shareButton.IsActive = false;
        share.shareButton.Components.Add(new Entrance());
        share.shareButton.Components.Add(new PressedByKeys { keys = [Key.F12] });
        share.shareButton.Children.Add(hint);
        share.shareView = new("name")
        {
            IsActive = false,
            Rect = new()
            {
                AnchorMin = new(0.4f, 0),
                AnchorMax = new(1, 0),
                Pivot = new(0.5f, 0),
                AnchoredPosition = new(0, 40),
                SizeDelta = new(-60, 150)
            },
            Components = { new Logo { size = 130 }, new UprightRect { upright = new() { AnchorMin = default, AnchorMax = new(1, 0),
                Pivot = new(0.5f, 0), AnchoredPosition = new(0, 40), SizeDelta = new(-80, 150) } } },
        };
        var result = panel.FindChild("result")!;
        share.hidden = [result.FindChild("buttons")!, result.FindChild("rewards")!];
        share.rewardHint = hint;
        panel.Children.Add(share.shareButton);
        panel.Children.Add(share.shareView);
        return share;
    }

    static SceneNode Winner(VictoryMenu menu)
    {
        menu.portraitImage = new FigureImage { motion = "victory", zoom = 1.2f, catchesTouches = false };
        var name = Ui.Title("", 46, Across.Left);
        name.Rect = Ui.Pin(0, 0, 96, 60, 280, 52);
        name.Get<Text>().outline = Look.Ink;
        var level = Ui.Title("", 26, Across.Left, Look.Gold);
        level.Rect = Ui.Pin(0, 0, 98, 30, 200, 32);
        level.Get<Text>().outline = Look.Ink;
        (menu.characterNameTxt, menu.characterLvlTxt) = (name.Get<Text>(), level.Get<Text>());
        menu.brawlerType = new Icon();
        return new("winner")
        {
            Rect = new() { AnchorMin = new(0, 0), AnchorMax = new(0.4f, 1) },
            Components = { new UprightRect { upright = new() { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 1) } } },
            Children =
            {
                new("figure")
                {
                    Rect = Ui.Pin(0.5f, 0, -30, 96, 420, 560),
                    Components = { menu.portraitImage, new UprightRect { upright = Ui.Pin(0.5f, 0, 60, 50, 420, 430) },
                        new Entrance { slide = new(-500, 0), delay = 0.1f } },
                },
                new("element") { Rect = Ui.Pin(0, 0, 28, 38, 60, 60), Components = { menu.brawlerType } },
                name, level,
            },
        };
    }

    static SceneNode Result(VictoryMenu menu)
    {
        var title = Ui.Title("", 64, Across.Middle);
        title.Rect = Top(-26, 76);
        title.Get<Text>().lower = Look.Gold;
        var difficulty = Ui.Title("", 22, Across.Middle, Look.Quiet);
        difficulty.Rect = Top(-98, 28);
        (menu.stageNumText, menu.difficultyText) = (title.Get<Text>(), difficulty.Get<Text>());

        var stars = new SceneNode("stars") { Rect = Top(-134, 120), Components = { new Row { alignment = new(0.5f), gap = new(10, 0) } } };
        menu.stars = new SceneNode[3];
        for (var i = 0; i < 3; i++)
        {
            var star = Ui.Sign("star", 112);
            star.Components.Add(new Entrance());
            menu.stars[i] = star;
            stars.Children.Add(new("place")
            {
                Rect = Ui.Sized(112, 112),
                Components = { new Icon { name = "starEmpty" } },
                Children = { star }
            });
        }

        var lines = new SceneNode("lines")
        {
            Rect = Top(-268, 150),
            Components = { new Row { isVertical = true, alignment = new(0.5f, 1),
            gap = new(0, 6) } }
        };
        var time = new Text { Face = Face.Display, Size = 22, color = Look.Gold };
        menu.clearTimeText = time;
        foreach (var rate in new[] { menu.clearStageRate = Line("STAGE CLEARED"), menu.under3MinsRate = Line("UNDER MINS FORMAT", time),
            menu.noReviveRate = Line("NO REVIVE") }) lines.Children.Add(rate.Node);

        var gold = Ui.Number(0, 44, Across.Left, Look.Gold);
        gold.Rect = Ui.Inside(66, 0, 0, 0);
        var goldSign = Ui.Sign("gold", 56);
        goldSign.Rect = Ui.Pin(0, 0.5f, 0, 0, 56, 56);
        menu.coinsText = gold.Get<CountingText>();
        menu.coinsContainer = new("gold") { Rect = Ui.Sized(210, 64), Children = { goldSign, gold } };
        var rewards = new SceneNode("rewards")
        {
            Rect = Top(-432, 80),
            Components = { new Row { alignment = new(0.5f), gap = new(16, 0) } },
            Children = { menu.coinsContainer }
        };
        menu.rewardItemSlots = new SceneNode[MostRewards];
        for (var i = 0; i < MostRewards; i++) rewards.Children.Add(menu.rewardItemSlots[i] = Slot());
        menu.fillSlot = Fill;

        menu.confirmButton = Ui.Button("MAP", Look.QuietTone, menu.BackToOverworld, 150);
        menu.adsButton = Ui.Button("DOUBLE GOLD", Look.TealTone, menu.PlayRewardedAds, 240, icon: "video");
        menu.nextButton = Ui.OnEnter(Ui.Button("NEXT STAGE", Look.GoldTone, menu.LoadNextStage, 256));
        var buttons = new SceneNode("buttons")
        {
            Rect = new()
            {
                AnchorMin = default,
                AnchorMax = new(1, 0),
                Pivot = new(0.5f, 0),
                AnchoredPosition = new(0, 34),
                SizeDelta = new(0, 84)
            },
            Components = { new Row { alignment = new(0.5f), gap = new(12, 0) } },
            Children = { menu.confirmButton, menu.adsButton, menu.nextButton },
        };
        foreach (var button in buttons.Children) button.Components.Add(new Entrance());
        return new("result")
        {
            Rect = new() { AnchorMin = new(0.4f, 0), AnchorMax = new(1, 1) },
            Components = { new UprightRect { upright = new() { AnchorMin = default, AnchorMax = new(1, 0.5f) } } },
            Children = { Ground(), title, difficulty, stars, lines, rewards, buttons },
        };
    }

    /// In an upright window the band behind the winner would run through the words.
    static SceneNode Ground() => new("ground")
    {
        Rect = Ui.Sized(0, 0),
        Components = { new UprightRect { upright = UiRect.Fill() }, new Plate { tone = Look.PanelTone, slant = 0,
            catchesTouches = false } },
    };

    static UiRect Top(float y, float height) => new()
    {
        AnchorMin = new(0, 1),
        AnchorMax = new(1, 1),
        Pivot = new(0.5f, 1),
        AnchoredPosition = new(0, y),
        SizeDelta = new(-20, height)
    };

    static RatingBar Line(string term, Text? about = null)
    {
        var text = Ui.Title(term, 23, Across.Left);
        text.Rect = Ui.Inside(60, 0, 90, 0);
        var done = new SceneNode("done")
        {
            Rect = Ui.Pin(0, 0.5f, 12, 0, 38, 38),
            Components = { new Icon { name = "star" }, new Entrance() }
        };
        var gem = new SceneNode("gem") { Rect = Ui.Pin(0, 0.5f, 14, 0, 34, 34), Components = { new Icon { name = "gems" } } };
        var rating = new RatingBar { gemDisplay = gem, completeDisplay = done, text = text.Get<Text>() };
        var line = new SceneNode("line")
        {
            Rect = Ui.Sized(460, 44),
            Components = { new Plate { tone = Tone.Flat("#33235c"), line = 3,
            catchesTouches = false }, rating },
            Children = { text, done, gem }
        };
        if (about != null) line.Children.Add(new("about") { Rect = Ui.Pin(1, 0.5f, -22, 0, 90, 40), Components = { about } });
        return rating;
    }

    static SceneNode Slot() => new("reward")
    {
        IsActive = false,
        Rect = Ui.Sized(130, 64),
        Components = { new Plate { tone = Tone.Flat("#33235c"), line = 3, catchesTouches = false }, new Entrance() },
        Children =
        {
            new("sign") { Rect = Ui.Pin(0, 0.5f, 14, 0, 46, 46), Components = { new Icon() } },
            new("count") { Rect = Ui.Inside(62, 0, 12, 0), Components = { new Text { Face = Face.Display, Size = 28,
                across = Across.Left } } },
        },
    };

    static void Fill(SceneNode slot, ItemAmountPair item)
    {
        slot.FindChild("sign")!.Get<Icon>().name = item.inventoryItem.icon;
        slot.FindChild("count")!.Get<Text>().Content = $"{item.amount}";
    }
}
