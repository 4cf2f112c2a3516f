using Tolvane.Brawlers.Autoplay;
using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Engine;

namespace Tolvane.Content.Battle;

/// The button that lets the machine play, under the one for the pause.
static class AutoplaySwitch
{
    public static SceneNode Build()
    {
        var control = new AutoplayUI { requiredStage = App.Current.State<Catalogue>().First };
        var off = Ui.IconButton("fast", Look.QuietTone, control.SetOn, 56);
        var on = Ui.IconButton("fast", Look.EnergyTone, control.SetOff, 56);
        var locked = Ui.IconButton("lock", Look.QuietTone, control.CompleteStageToUnlock, 56);
        var paused = Ui.Sign("pause", 24);
        paused.Rect = Ui.Pin(1, 0, 8, -6, 24, 24);
        // The one to press while it is off switches it on.
        (control.onButton, control.offButton, control.disableButton, control.pauseIcon) = (off, on, locked, paused);
        return new("autoplay") { Rect = Ui.Pin(1, 1, -16, -76, 62, 56), Components = { control }, Children = { off, on, locked, paused } };
    }
}
