using Tolvane.Core;
using Tolvane.Economy;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Roguelite;
using Tolvane.Stages;
using Tolvane.Tutorial;

namespace Tolvane.Tests.Stages;

public class SavedRunTests
{
    const string Key = RogueSessionSaveManager.ROGUE_SESSION_SAVEMANAGER_KEY;

    static RogueliteSessionData Saved => DataManager.RogueliteSessionLoad(autoDelete: false);

    [Fact]
    public void A_run_left_after_three_sections_continues_there_and_a_victory_ends_it()
    {
        using var play = Play.Scene("1-3");
        new StageBot(play).Until(static () => Saved.currentSectionIndex == 3, 200);
        var left = Saved;
        left.currentHp = 37.5f;
        left.currentBurstMeter = 7;
        left.currentGoldGained = 55;
        DataManager.RogueliteSessionSave(left);
        var sums = Sums();
        Assert.Contains(sums, static sum => sum != 0);

        StageResetter.LeaveBattle();
        var prompt = Prompt(play);
        play.Until(static () => !LoadingScreen.IsVisible);
        prompt.OnLoadSessionData();
        // The player's own brawler is still level 1, so the level gap is warned of first.
        Assert.False(RogueSessionSaveManager.IsContinueChosen);
        StageScreenMenu.instance!.ConfirmPlay();
        RunTests.WaitForRun(play);
        var stage = Stage.instance!;
        Assert.Same(stage.sections[3], Section.activeSection);
        Assert.False(stage.sections[3].transitioner!.Node.IsActive);
        Assert.Equal(sums, Sums());
        Assert.Equal((38, 7, 55), (play.Player.hpVital.currentInt, play.Player.energyVital.currentInt, stage.coins));
        Assert.InRange(stage.stageTime - left.stageTime, 0, 2);
        Assert.False(PlayerPrefs.HasKey(Key));

        new StageBot(play).Until(() => stage.isComplete, 200);
        play.Seconds(5);
        Assert.Equal(0, Saved.chapterNum);
        Assert.False(PlayerPrefs.HasKey(Key));
        Assert.True(DataManager.GetRogueStageData("1-3") && VariableManager.IsSet("complete_stage_1-3"));

        static float[] Sums() => [.. Enum.GetValues<Perk.PerkType>().Select(PerkSystem.instance!.GetAttributeValueDecimal)];
    }

    [Fact]
    public void A_refused_start_keeps_the_offer_and_declining_ends_it()
    {
        using var play = Overworld(new() { chapterNum = 1, stageNum = 2, currentSectionIndex = 1 }, key: 0);
        EnergyManager.instance.ConsumeEnergy(EnergyManager.instance.energy);
        var prompt = Prompt(play);
        prompt.OnLoadSessionData();
        Assert.True(prompt.CanShow() && !RogueSessionSaveManager.IsContinueChosen);
        prompt.OnCancelLoadPrompt();
        Assert.False(prompt.CanShow());
        Assert.Equal(1, Saved.chapterNum);
    }

    /// 1-2 is started on EASY.
    [Theory]
    [InlineData(2, StageInfo.Difficulty.EASY, 2, 0, 1, 2)]
    [InlineData(2, StageInfo.Difficulty.EASY, 2, 0, 0, 0)]
    [InlineData(3, StageInfo.Difficulty.EASY, 2, 0, 1, 0)]
    [InlineData(2, StageInfo.Difficulty.HARD, 2, 0, 1, 0)]
    [InlineData(2, StageInfo.Difficulty.EASY, 9, 0, 1, 0)]
    [InlineData(2, StageInfo.Difficulty.EASY, -1, 0, 1, 0)]
    [InlineData(2, StageInfo.Difficulty.EASY, 2, 1, 1, 0)]
    public void Only_a_chosen_sound_record_of_this_stage_is_restored(int stage, StageInfo.Difficulty difficulty, int section, int strayFlags,
        int key, int startsAt)
    {
        using var play = Overworld(new()
        {
            chapterNum = 1,
            stageNum = stage,
            difficulty = difficulty,
            currentSectionIndex = section,
            selectedPerksIndexIsElite = [.. new bool[strayFlags]],
        }, key);
        GameManager.SetSelectedStageInfo(ChapterManager.instance!.storyChapters[0].stages[1], StageInfo.Difficulty.EASY);
        StageLevelInfo.PlaySelected();
        RunTests.WaitForRun(play);
        Assert.Same(Stage.instance!.sections[startsAt], Section.activeSection);
        Assert.False(RogueSessionSaveManager.IsContinueChosen);
    }

    static Play Overworld(RogueliteSessionData saved, int key)
    {
        var play = Play.Scene(GlobalConstants.SCENE_NAME_OVERWORLD, isReady: static () => OverworldMenu.instance != null);
        DataManager.RogueliteSessionSave(saved);
        PlayerPrefs.SetInt(Key, key);
        return play;
    }

    static RogueSessionSaveManager Prompt(Play play)
    {
        play.Until(() => play.App.Find<RogueSessionSaveManager>() is { loadSessionPrompt.IsActive: true }, 15);
        return play.App.Find<RogueSessionSaveManager>()!;
    }
}
