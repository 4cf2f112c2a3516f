using Tolvane.Brawlers;
using Tolvane.Core;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Tests.Stages;

public class StageMapTests
{
    /// By keys alone, as a player does it who never touches the mouse.
    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void Hard_stages_open_once_the_chapter_is_won(int wonStages, bool isOpen)
    {
        using var play = Play.Scene("1-1");
        foreach (var stage in ChapterManager.instance!.storyChapters[0].stages.Take(wonStages))
        {
            stage.SetData(new() { normalStars = [1, 1, 1] });
            DataManager.SaveStage(stage.chapterNumber, stage.stageNumber, isEvent: false, stage.ToStageData());
        }
        OpenMap(play);
        play.Tap(Key.Down);
        play.Seconds(0.5);
        play.Tap(Key.Enter);
        if (!isOpen)
        {
            play.App.All<Button>().Find(static button => button.Node.Name == "1-1")!.Click();
            Assert.Contains("1-5", Notif.instance!.notifText.Content);
            play.Seconds(1);
            Assert.Equal(GlobalConstants.SCENE_NAME_OVERWORLD, play.App.Scenes.Active.Name);
            return;
        }
        WaitForFight(play);
        Assert.Equal(("1-1", StageInfo.Difficulty.HARD), (GameManager.GetSelectedStageInfo()!.id, GameManager.instance!.stageDifficulty));
        Assert.Equal(CharacterManager.instance.characters[0].data.currentLevel, play.Player.level);
    }

    static void OpenMap(Play play)
    {
        SceneLoaderMain.instance.LoadSceneAsync(GlobalConstants.SCENE_NAME_OVERWORLD, LoadSceneMode.Single, unload: true);
        play.Until(() => play.App.Scenes.Active.Name == GlobalConstants.SCENE_NAME_OVERWORLD && !LoadingScreen.IsVisible, 15);
        // The curtain is still rising and takes all touches.
        play.Seconds(2);
    }

    static void WaitForFight(Play play) => play.Until(() => play.App.Scenes.Active.Name != GlobalConstants.SCENE_NAME_OVERWORLD
        && PlayerCharacterContainer.currentPlayer?.GetController() is { hasControl: true }, 15);
}
