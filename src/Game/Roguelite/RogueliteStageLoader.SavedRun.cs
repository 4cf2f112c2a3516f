using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Stages.Screens;

namespace Tolvane.Roguelite;

/// Continues a saved run. Its sections are drawn anew.
public sealed partial class RogueliteStageLoader
{
    /// None in a fresh run.
    RogueliteSessionData? data;

    void ReadSavedRun()
    {
        if (!RogueSessionSaveManager.IsContinueChosen) return;
        var saved = DataManager.RogueliteSessionLoad(autoDelete: false);
        if (FitsThisRun(saved))
        {
            data = saved;
            return;
        }
        App.Log.Warning($"the saved run of {saved.chapterNum}-{saved.stageNum} does not fit '{stageLayout.Name}' and is ignored");
        RogueSessionSaveManager.DeleteKey();
    }

    bool FitsThisRun(RogueliteSessionData saved) =>
        saved.IsSound && GameManager.GetSelectedStageInfo() is { } stage
        && saved.chapterNum == stage.chapterNumber && saved.stageNum == stage.stageNumber
        && saved.difficulty == GameManager.instance!.stageDifficulty && saved.currentSectionIndex < StageInfo.SectionTotal;

    void UpdateCurrentData()
    {
        if (data != null) StartRoutine(Restore(data));
    }

    IEnumerator<Wait> Restore(RogueliteSessionData saved)
    {
        while (PlayerCharacterContainer.currentPlayer == null) yield return Wait.Frame;
        // The brawler fills its meters when it starts.
        yield return Wait.Frame;
        DataManager.ClearRogueSessionData();
        RogueSessionSaveManager.DeleteKey();

        // Perks first: they change the totals of the meters.
        PerkSystem.instance?.LoadMemoryPerkInfo(saved.selectedPerksIndex, saved.selectedPerksIndexIsElite);
        PerkSystem.instance?.LoadMemorySection(saved.currentSectionIndex);
        var player = PlayerCharacterContainer.currentPlayer;
        var hp = (int)MathF.Round(saved.currentHp, MidpointRounding.ToEven);
        Refill(player.energyVital, saved.currentBurstMeter);
        Refill(player.hpVital, hp);
        App.Log.RoutineError($"{hp}");
        stageComponent.SetPickedUpCoins(saved.currentGoldGained);
        stageComponent.UpdateStageTime(saved.stageTime);
        BattleScreenUI.instance?.OverrideNodeProgress(saved.currentSectionIndex);
    }

    /// The total may be lower than when the run was saved. `Init` also tells the meter's bar.
    static void Refill(Vital meter, int value)
    {
        meter.LoadMemoryValue(value);
        meter.Init(Math.Min(meter.currentInt, meter.total), meter.total);
    }
}
