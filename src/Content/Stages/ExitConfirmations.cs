using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// The questions before a battle is left, over the pause panel.
static class ExitConfirmations
{
    public static SceneNode Build(out SceneNode firstQuestion)
    {
        var resetter = new StageResetter();
        var back = new Back();
        resetter.exitStageConfirmPanel = firstQuestion = Question("LEAVE_STAGE", "LEAVE_STAGE_TEXT", resetter.Reload, back);
        resetter.deleteRogueSaveConfirmPanel = Question("GIVE_UP_RUN", "GIVE_UP_RUN_TEXT", resetter.DeleteRogueSaveDataConfirm, back);
        return new("exit confirmations")
        {
            Rect = UiRect.Fill(),
            Components = { back, resetter },
            Children = { resetter.exitStageConfirmPanel, resetter.deleteRogueSaveConfirmPanel },
        };
    }

    static SceneNode Question(string title, string text, Action leave, Back back) =>
        Ui.Ask(title, Ui.Sign("skull", 140), text, back.InvokeTop,
            Ui.Button("LEAVE", Look.QuietTone, leave, 220, 66),
            Ui.MainButton("STAY", back.InvokeTop, 250, 76)).With(new ClosesOnBack()).Hidden();
}

/// While its pop-up is open, going back closes it.
sealed class ClosesOnBack : Component
{
    protected override void OnEnable() => Back.instance!.Register(Close);
    protected override void OnDisable() => Back.instance?.Unregister(Close);

    void Close() => Motion.Close(Node);
}
