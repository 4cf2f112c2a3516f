using Tolvane.Combat;
using Tolvane.Content.Autoplay;
using Tolvane.Content.Brawlers;
using Tolvane.Core;
using Tolvane.Core.GameEventSystem;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Progression;
using Tolvane.Quests;
using Tolvane.Services;
using Tolvane.Stages;
using static Tolvane.Quests.DailyQuestManager;

namespace Tolvane.Tests.Holdings;

public sealed class FirstChapterTests
{
    /// The bot fights for real; between stages the map's buttons spend what was won.
    [Fact]
    public void A_new_player_can_afford_the_levels_that_the_stages_are_made_for()
    {
        using var holder = new Holder();
        var game = holder.Game;
        var roster = game.App.State<Roster>();
        GameEventManager.RegisterDeathEvent(static fallen => Assert.NotEqual(WeaknessTriangle.Element.NONE, fallen.element));
        BattleBot.TakeOver(BattleBot.UsualSkill);
        foreach (var stage in ChapterManager.instance!.storyChapters[0].stages)
        {
            OpenMap();
            for (var i = 0; i < 10; i++) Press("LEVEL UP");
            Assert.InRange(roster.Teyan.data.currentLevel, new AutoplayPlan(stage.id).UsualLevel, 10);
            Assert.True(PlayCost.TryPlay(stage, StageInfo.Difficulty.EASY));
            Assert.Contains($"sdk LevelStart name=stage {stage.id} difficulty=EASY", LocalAnalytics.Current.Lines);
            game.Until(static () => Stage.instance is { isComplete: true }, 400);
        }
        OpenMap();
        game.App.All<Toggle>().Find(static face => face.Node.Name == "Divuz")!.IsOn = true;
        Press("UNLOCK");
        Assert.Equal([roster.Teyan, roster.Divuz], GameManager.instance!.selectedCharactersData);

        QuestEvent[] counted =
        [
            QuestEvent.KO_ENEMY_POWER_TYPE, QuestEvent.KO_ENEMY_SPEED_TYPE, QuestEvent.KO_ENEMY_TECH_TYPE, QuestEvent.KO_ENEMY_ANY_TYPE,
            QuestEvent.USE_SPEED_CHARACTER, QuestEvent.COMPLETE_STAGE_EASY, QuestEvent.COMPLETE_AREA_1, QuestEvent.COLLECT_STAR,
            QuestEvent.DAMAGE_DEALT, QuestEvent.COMBO_COUNT, QuestEvent.SPEND_GOLD, QuestEvent.REACH_LEVEL_TEYAN,
            QuestEvent.SPEND_ENERGY, QuestEvent.BREAK_CRATE, QuestEvent.CONSUME_STAMINA, QuestEvent.DO_SPECIAL_ATTACK,
        ];
        Assert.Empty(counted.Except(holder.Events.Where(static heard => heard.value > 0).Select(static heard => heard.questEvent)));
        var gold = Inventory.Instance.coinsX;
        holder.Restart();
        Assert.Equal(gold, Inventory.Instance.coinsX);
        AchievementEvent[] achieved =
        [
            AchievementEvent.DEFEAT_ROCK_ENEMY, AchievementEvent.DEFEAT_PAPER_ENEMY, AchievementEvent.DEFEAT_SCISSORS_ENEMY,
            AchievementEvent.DEFEAT_DIVUZ_EASY, AchievementEvent.UNLOCK_DIVUZ, AchievementEvent.EARN_STAR, AchievementEvent.EARN_GOLD,
        ];
        Assert.DoesNotContain(achieved, static kind => Holder.Progress(kind) == 0);

        void OpenMap()
        {
            SceneLoaderMain.instance.LoadSceneAsync(GlobalConstants.SCENE_NAME_OVERWORLD, LoadSceneMode.Single, unload: true);
            game.Until(() => game.App.Scenes.Active.Name == GlobalConstants.SCENE_NAME_OVERWORLD && !LoadingScreen.IsVisible, 5);
        }

        void Press(string name) => game.App.All<Button>().Find(button => button.Node.Name == name)!.Click();
    }
}
