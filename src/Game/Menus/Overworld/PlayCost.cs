using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Services;
using Tolvane.Stages;

namespace Tolvane.Menus;

/// The energy that a stage costs: checked before the stage is loaded, and paid only when it has really started.
public sealed class PlayCost
{
    bool isDue;

    public PlayCost() => App.Current.Messages.Subscribe<StageStartSignal>(owner: null, _ => Pay());

    public static bool CanAfford => !GlobalSettings.energyOn || EnergyManager.instance.energy >= GlobalConstants.PLAY_ENERGY_COST;

    /// Starts the stage, or tells the player that energy is lacking and answers false.
    public static bool TryPlay(StageInfo stage, StageInfo.Difficulty difficulty)
    {
        if (!CanAfford)
        {
            Notif.Show(LocalizationTermConstants.GetLocalized(LocalizationTermConstants.NOT_ENOUGH_ENERGY), 1);
            return false;
        }
        App.Current.State<PlayCost>().isDue = GlobalSettings.energyOn;
        GameManager.SetSelectedStageInfo(stage, difficulty);
        if (GameManager.instance!.GetSelectedCharacterData() is { } leader) Analytics.CharacterUse(leader);
        Analytics.StageStart(stage.chapterNumber, stage.stageNumber, difficulty);
        StageLevelInfo.PlaySelected();
        return true;
    }

    void Pay()
    {
        if (isDue) EnergyManager.instance.ConsumeEnergy(GlobalConstants.PLAY_ENERGY_COST);
        isDue = false;
    }
}
