using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Stages;

namespace Tolvane.Roguelite;

/// Offers on the overworld to continue the run that was saved last.
public sealed class RogueSessionSaveManager : PopUpMenu
{
    /// Absent: nothing is on offer. 0: a run is saved. 1: the run that starts next restores it.
    public const string ROGUE_SESSION_SAVEMANAGER_KEY = "ROGUE_SESSION_MANAGER:LOAD";

    public SceneNode loadSessionPrompt = null!, giveUpQuestion = null!;
    public Text sessionPromptText = null!;

    /// Which stage it is, and how far the run had come.
    public Text stageText = null!, progressText = null!;

    /// Continuing costs as much as any start.
    public Text costText = null!;

    /// The one on offer.
    public RogueliteSessionData data { get; private set; } = new();

    public static bool IsContinueChosen => PlayerPrefs.GetInt(ROGUE_SESSION_SAVEMANAGER_KEY) == 1;

    public static void KeepOnOffer() => PlayerPrefs.SetInt(ROGUE_SESSION_SAVEMANAGER_KEY, 0);
    public static void DeleteKey() => PlayerPrefs.DeleteKey(ROGUE_SESSION_SAVEMANAGER_KEY);

    public override bool CanShow() => CheckSaveSessionData();

    public bool CheckSaveSessionData()
    {
        if (!PlayerPrefs.HasKey(ROGUE_SESSION_SAVEMANAGER_KEY)) return false;
        data = DataManager.RogueliteSessionLoad(autoDelete: false);
        return data.IsSound && FindStage(data.StageId) != null;
    }

    public override void Show() => Show(data);

    public void Show(RogueliteSessionData run)
    {
        data = run;
        sessionPromptText.Term = "CONTINUE_RUN_TEXT";
        stageText.Content = run.StageId;
        progressText.SetTerm("CONTINUE_RUN_PROGRESS", LocalizationTermConstants.GetLocalized(run.difficulty.ToString()),
            run.currentSectionIndex + 1, run.totalHp > 0 ? $"{run.currentHp:0}/{run.totalHp:0}" : $"{run.currentHp:0}");
        costText.Content = $"{PlayCost.Energy}";
        loadSessionPrompt.IsActive = true;
    }

    /// The queue goes on only if no stage starts, so that no other pop-up opens under the overlay.
    public void OnLoadSessionData()
    {
        loadSessionPrompt.IsActive = false;
        if (!LoadSessionData()) Close();
    }

    public void AskToGiveUp()
    {
        loadSessionPrompt.IsActive = false;
        giveUpQuestion.IsActive = true;
    }

    public void KeepRun()
    {
        giveUpQuestion.IsActive = false;
        loadSessionPrompt.IsActive = true;
    }

    /// The record stays on the disk, but is no longer offered.
    public void OnCancelLoadPrompt()
    {
        loadSessionPrompt.IsActive = false;
        giveUpQuestion.IsActive = false;
        DeleteKey();
        Close();
    }

    bool LoadSessionData()
    {
        data = DataManager.RogueliteSessionLoad(autoDelete: false);
        if (data.IsSound) return LoadStage(data.StageId, data.difficulty);
        Notif.Show(LocalizationTermConstants.GetLocalized("RUN_NOT_LOADED"), 1);
        return false;
    }

    /// A start that is refused leaves the run on offer.
    static bool LoadStage(string stageId, StageInfo.Difficulty difficulty)
    {
        if (FindStage(stageId) is not { } stage) return false;
        var screen = StageScreenMenu.instance!;
        screen.SelectStage(stage, stage.GetRogueLayout());
        screen.Play(difficulty, freePlay: false, onConfirm: static () => PlayerPrefs.SetInt(ROGUE_SESSION_SAVEMANAGER_KEY, 1));
        return screen.IsStarting;
    }

    static StageInfo? FindStage(string stageId) => ChapterManager.instance!.storyChapters.SelectMany(static chapter => chapter.stages)
        .FirstOrDefault(stage => stage.id == stageId && stage.GetRogueLayout() != null);
}
