using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Persistence;
using Tolvane.Stages;
using Tolvane.Tutorial;
using static Tolvane.Stages.StageInfo;
using static Tolvane.Tutorial.Condition;

namespace Tolvane.Tests.Holdings;

public sealed class ConditionTests
{
    [Theory]
    [InlineData("Done", ConditionType.EQUAL, "done ", true)]
    [InlineData("1", ConditionType.NOT_EQUAL, "1", false)]
    [InlineData("2", ConditionType.LESS, "10", true)]
    [InlineData("2", ConditionType.GREATER, "many", true)]
    [InlineData("2", ConditionType.LESS_OR_EQUAL, "1", false)]
    [InlineData("2", ConditionType.GREATER_OR_EQUAL, "2", true)]
    public void The_expected_value_stands_on_the_left(string expected, ConditionType comparison, string current, bool holds)
    {
        using var holder = new Holder();
        VariableManager.Instance!.SetVariable(new("step", current), saveChanges: false);
        var state = new ConditionState { conditions = [new() { variable = new("step", expected), conditionType = comparison }] };
        Assert.Equal(holds, state.IsSatisfied());
    }

    [Fact]
    public void Conditions_follow_the_players_progress()
    {
        using var holder = new Holder(save: PreparedSave.Mid);
        var area = ChapterManager.instance!.storyChapters[0];
        var second = area.stages[1];
        var lastPlayed = new HardModeCompletedCondition { _useLastStage = true };
        var onHard = new StageCompleteCondition { _stageInfo = second, _difficulty = Difficulty.HARD };
        var harderThanEasy = new DifficultyConditionState { difficultyConditions = [new(Difficulty.EASY, ConditionType.LESS)] };
        ScriptableCondition[] always =
        [
            new AreaCompleteCondition { _area = area },
            new StageCompleteCondition { _stageInfo = second, _difficulty = Difficulty.MEDIUM },
            new NotCondition { _conditionToInverse = new AreaCompleteCondition { _area = area, _allDifficulty = true } },
            new NotCondition { _conditionToInverse = new OpenDialogueCondition() },
            new ChapterMenuOpenState { open = false },
            new ConditionState { customIndex = 5, conditions = [Of(onHard)] },
        ];
        ScriptableCondition[] later =
        [
            onHard, lastPlayed, harderThanEasy, new ConditionState { conditions = [Of(onHard)] },
            new ConditionState { customIndex = 0, energyOn = false },
        ];
        Assert.All(always, static condition => Assert.True(condition.IsSatisfied()));
        Assert.All(later, static condition => Assert.False(condition.IsSatisfied()));

        second.SetData(new() { normalStars = [1, 1, 1], hardStars = [1, 0, 0] });
        PlayHistory.Save(new RecentStoryPlayData { lastStoryAreaId = "1" });
        Assert.False(lastPlayed.IsSatisfied());
        PlayHistory.Save(new AreaHistoryData { areaId = "1", selectedStageId = second.id });
        GameManager.instance!.stageDifficulty = Difficulty.HARD;
        GlobalSettings.instance!._energyOn = false;
        Assert.All(later, static condition => Assert.True(condition.IsSatisfied()));
    }
}
