using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// The pause with its ways out, and the count back into the fight after a revival.
static class PausePanel
{
    public static SceneNode Build()
    {
        var pause = new PauseButton();
        var confirmations = ExitConfirmations.Build(out var question);
        var quit = Ui.Button("LEAVE", Look.HotTone, () => question.IsActive = true, 180, 66);
        var panel = Ui.PopUp("PAUSED", "CONTROLS",
            [quit, Ui.Button("TRY AGAIN", Look.QuietTone, static () => Again(), 200, 66),
                Ui.OnEnter(Ui.Button("CONTINUE", Look.GoldTone, pause.Resume, 220, 66))], width: 690, height: 330);
        SettingsPanel.AddTo(panel, Ui.Pin(1, 1, -20, -18, 58, 52));
        panel.Children.Add(confirmations);
        panel.IsActive = false;
        var count = Ui.Title("", 220);
        count.Get<Text>().outline = Look.Ink;
        count.Get<Text>().lower = Look.Gold;
        var countDown = new SceneNode("count")
        {
            IsActive = false,
            Rect = Ui.Sized(400, 300),
            Components = { new Entrance() },
            Children = { count }
        };
        var button = Ui.IconButton("pause", Look.QuietTone, pause.Pause, 56);
        button.Rect = Ui.Pin(1, 1, -16, -10, 62, 56);
        (pause.quitButton, pause.pauseMenu, pause.countDownPanel, pause.countDownTxt) = (quit, panel, countDown, count.Get<Text>());
        pause.countDownTick = App.Current.State<Blows>().Sound("count-tick");
        return new("pause")
        {
            Components = { new Canvas { order = 20 }, pause },
            Children = { new("safe") { Rect = UiRect.Fill(), Components = { new SafeArea() },
                Children = { button, AutoplaySwitch.Build() } }, countDown, panel },
        };
    }

    static void Again()
    {
        PauseButton.instance?.Resume();
        StageLevelInfo.PlaySelected();
    }
}
