using System.Globalization;
using Tolvane.Content.Interface;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Stages;

namespace Tolvane.Content.Overworld;

/// One stage at one difficulty on the play panel.
sealed class StageCard : Component
{
    public StageInfo stage = null!;
    public StageInfo.Difficulty difficulty;
    public SceneNode mark = null!;

    public bool IsOpen => difficulty == StageInfo.Difficulty.HARD ? stage.Model.IsHardModeUnlocked : stage.Model.IsUnlocked;
    public int Stars => stage.Model.Of(difficulty).CountStar();

    public void SetChosen(bool isChosen)
    {
        mark.IsActive = isChosen;
        Get<Interface.Plate>().lineColor = isChosen ? Look.Words : Look.Ink;
    }

    public void ShowWhatOpensIt()
    {
        Motion.Shake(Node);
        if (difficulty == StageInfo.Difficulty.EASY)
        {
            RequiredStage.Parse(stage.GetPreviousStageInfo()!.id).ShowLockedToast();
            return;
        }
        var required = ChapterManager.instance!.hardModeRequiredStage!;
        var term = required.Model.IsEasyDone
            ? LocalizationTermConstants.HARD_MODE_NOTIF_FORMAT2 : LocalizationTermConstants.HARD_MODE_NOTIF_FORMAT;
        Notif.Show(string.Format(CultureInfo.InvariantCulture, LocalizationTermConstants.GetLocalized(term), required.id), 2);
    }
}
