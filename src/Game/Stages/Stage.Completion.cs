using Tolvane.Brawlers;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Modes;
using Tolvane.Persistence;
using Tolvane.Persistence.Cloud;
using Tolvane.Quests;
using Tolvane.Services;
using Tolvane.Stages.Props;
using Tolvane.Stages.Screens;
using Tolvane.Tutorial;
using static Tolvane.Quests.DailyQuestManager;

namespace Tolvane.Stages;

/// The steps of a victory, in order: end dialogue, flags, victory screen with its rewards, stored record, quests, victory pose.
public sealed partial class Stage
{
    /// Ends the stage; later calls do nothing.
    public void CheckComplete()
    {
        if (isComplete) return;
        isComplete = true;
        if (DialogueManager.instance is { } talk && talk.TryStageEndDialogues()) talk.OnDialogueEndEvent += CompleteAfterDialogue;
        else CompleteStage();
    }

    /// Unsubscribes first, or a later dialogue would pay the rewards again.
    void CompleteAfterDialogue()
    {
        DialogueManager.instance!.OnDialogueEndEvent -= CompleteAfterDialogue;
        CompleteStage();
    }

    void CompleteStage()
    {
        UsedCharacterRegisterHandler.Handle();
        App.Find<CoinMagnet>()?.LootAllCoins();
        Analytics.TotalStageDodge(PlayerCharacterContainer.currentPlayer?.movement.dodgeCount ?? 0);
        StageFlagControl.SetStageCompletedFlag(IsFirstTimeClear());
        // Compares this run with the stored record, so it comes before the record changes.
        VictoryMenu.instance?.DisplayVictory();
        UpdateStageData();
        PlayerPrefs.SetInt(GlobalConstants.PLAYER_PREFS_1ST_PLAY, 1);
        if (rogueStageLevelInfo != null) DataManager.ClearRogueSessionData();
        onStageComplete?.Invoke();
        if (Selected is { } stageInfo) Report(stageInfo);
        CountForQuests();
        CheckCombackNotif();
        App.DataFolder.KeepBackup();
        Call(EndStage, GlobalConstants.VICTORY_DELAY);
    }

    void UpdateStageData()
    {
        if (Selected is not { } stageInfo) return;
        if (stageInfo.isTutorial)
        {
            PlayerPrefs.SetInt(GlobalConstants.PLAYER_PREFS_FTUX, 1);
            AutoSave.SaveMisc();
        }
        var record = stageInfo.Model.Of(Difficulty);
        var run = GetCompletionData();
        var newStars = run.CountNew(record);
        // A worse run takes no star away.
        record.SetValue(record.Union(run));
        if (newStars > 0) AchievementManager.UpdateStars();
        stageInfo.UpdateModel();
        DataManager.SaveStage(stageInfo.chapterNumber, stageInfo.stageNumber, stageInfo.isEvent, stageInfo.ToStageData());
        AutoSave.SaveStage(stageInfo);
        stageInfo.GetNextStageInfo()?.UpdateModel();
        stageInfo.GetChapterInfo()?.LoadChapterInfo();
    }

    public StageCompletionData GetCompletionData() => new()
    {
        StarStageComplete = isComplete,
        StarUnder3mins = stageTime < (rogueStageLevelInfo?.ClearTimeMin ?? Selected?.stageTime ?? 3) * 60,
        StarNoDeath = GameOverMenu.instance is not { hasRevived: true },
    };

    /// The tutorial stage is reported to analytics area by area.
    public void TutorialStageComplete()
    {
        if (Selected is { isTutorial: true }) Analytics.TutorialStageComplete();
    }

    static void Report(StageInfo stageInfo)
    {
        if (!stageInfo.isTutorial) Analytics.StageComplete(stageInfo.chapterNumber, stageInfo.stageNumber, Difficulty);
        // Event stages cost their tickets only when won.
        if (stageInfo.isEvent)
            SkipTicketSystem.Instance.ConsumeTicket(
                Math.Clamp(SkipTicketSystem.Instance.ticket, 0, GlobalConstants.PLAY_EVENT_TICKET_COST));
    }

    /// Reschedules the comeback notification until its stage has been won.
    static void CheckCombackNotif()
    {
        NotificationManager.CancelComebackNotif();
        if (!ChapterManager.instance!.isComeBackStageDone) NotificationManager.CreateComeBackNotif();
    }

    static void CountForQuests()
    {
        if (Selected is { isEvent: true }) QuestEvents.Add(QuestEvent.COMPLETE_EVENT_STAGE);
        if (Selected?.id == "1-5") QuestEvents.Reach(QuestEvent.COMPLETE_AREA_1, 1);
        if (Selected?.id == "3-10") QuestEvents.Reach(QuestEvent.COMPLETE_AREA_3, 1);
        QuestEvents.Add(QuestEvent.COMPLETE_STAGE);
        QuestEvents.Add(Difficulty switch
        {
            StageInfo.Difficulty.EASY => QuestEvent.COMPLETE_STAGE_EASY,
            StageInfo.Difficulty.MEDIUM => QuestEvent.COMPLETE_STAGE_MEDIUM,
            StageInfo.Difficulty.HARD => QuestEvent.COMPLETE_STAGE_HARD,
            _ => QuestEvent.COMPLETE_STAGE,
        });
        QuestEvents.Reach(QuestEvent.COLLECT_STAR, ChapterManager.instance!.GetCurrentStars());
    }

    void EndStage()
    {
        rogueStageLevelInfo?.ClearStage();
        StrikeVictoryPose();
    }

    public static void StrikeVictoryPose()
    {
        if (PlayerCharacterContainer.currentPlayer is not { } player) return;
        player.DisableController();
        player.movement.Idle();
        player.playerAction.Victory();
    }
}
