using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Stages;

namespace Tolvane.Content.Interface;

/// What lies over every scene for as long as the game runs: the loading overlay and the toast.
public static class Shell
{
    static readonly AnimationGraph ToastMotion = new("toast", [],
        new("hidden") { Clip = Slide(6, -64, 120), Changes = [new("visible", When.On("visible"))] },
        new("visible") { Clip = Slide(9, 120, -64), Changes = [new("hidden", When.Off("visible"))] });

    static NodeClip Slide(int frames, float from, float to) => new()
    {
        Frames = frames,
        Tracks = [Track.Anchored(new(0, new(0, from)), new(frames, new(0, to), to < from ? Ease.Back : Ease.In)).Of("plate")],
    };

    public static SceneNode LoadingOverlay()
    {
        var backdrop = new MenuBackground { band = null };
        var fill = new Image { catchesTouches = false };
        var gauge = new Gauge { tone = Look.GoldTone };
        var words = new Text { Face = Face.Text, Size = 20, smallest = 12, color = Look.Quiet };
        var name = new SceneNode("name") { Rect = new() { AnchoredPosition = new(0, 56), SizeDelta = new(520, 150) }, Components = { new Logo() } };
        var bar = new SceneNode("bar")
        {
            Rect = new() { AnchoredPosition = new(0, -56), SizeDelta = new(480, 22) },
            Components = { fill, gauge, new FillLook { source = fill, gauge = gauge } },
            Children = { new("message") { Rect = new() { AnchoredPosition = new(0, -40), SizeDelta = new(640, 40) }, Components = { words } } },
        };
        var caption = Ui.Title(LocalizationTermConstants.LOADING, 22, Across.Right, Look.Quiet);
        caption.Rect = Ui.Pin(1, 0, -36, 24, 320, 40);
        var panel = new SceneNode("panel")
        {
            IsActive = false,
            Rect = UiRect.Fill(),
            Components = { backdrop },
            Children =
            {
                name,
                bar,
                caption,
            },
        };
        return new("Loading Screen")
        {
            Components =
            {
                new Canvas { layer = CanvasLayer.Overlay },
                new LoadingScreen { panel = panel, loadingOverlay = backdrop, loadingBar = bar, loadingProgress = fill, loadingText = words },
            },
            Children = { panel },
        };
    }

    /// Invisible; swallows the taps that were meant for the scene that is being left.
    public static SceneNode Blocker()
    {
        var panel = new SceneNode("panel")
        {
            IsActive = false,
            Rect = UiRect.Fill(),
            Components = { new Image { picture = Picture.Plain, color = Color.Clear } },
        };
        return new("Over World Blocker")
        {
            Components = { new Canvas { layer = CanvasLayer.Overlay }, new OverWorldBlocker { blockerPanel = panel } },
            Children = { panel },
        };
    }

    public static SceneNode Toast()
    {
        var words = new Text { Face = Face.Strong, Size = 24, smallest = 14, color = Look.Words };
        var icon = new Image { keepsShape = true, catchesTouches = false };
        var motion = new Animator { Graph = ToastMotion, isInRealTime = true };
        return new("Toast")
        {
            Components = { new Canvas { layer = CanvasLayer.Toasts }, motion, new Notif { notifAnimator = motion, notifText = words, notifIcon = icon } },
            Children =
            {
                new("plate")
                {
                    Rect = new() { Anchor = new(0.5f, 1), Pivot = new(0.5f, 1), AnchoredPosition = new(0, 120), SizeDelta = new(600, 64) },
                    Components = { new Plate { edge = 6, edgeColor = Look.Gold, catchesTouches = false } },
                    Children =
                    {
                        new("words") { Rect = Ui.Inside(60, 4, 60, 10), Components = { words } },
                        new("icon") { IsActive = false, Rect = Ui.Pin(0, 0.5f, 18, 2, 44, 44), Components = { icon } },
                    },
                },
            },
        };
    }

    /// For places that have no end of their own yet.
    public static SceneNode WayBack()
    {
        var back = Ui.IconButton("back", Look.QuietTone, static () => StageResetter.LeaveBattle(), 44);
        back.Rect = Ui.Pin(1, 1, -14, -12, 50, 44);
        back.Components.Add(new BackButtonHandler());
        return new("way back") { Components = { new Canvas { order = 10 } }, Children = { back } };
    }
}
