using Tolvane.Core;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.UI.PlayScreen;

/// The reward cell of the play panel.
public sealed class RewardsController(PlayModeViewPresenter view)
{
    public void Show(string stageId)
    {
        var difficulty = Located.Stages.GetSelectedDifficulty(stageId);
        var rewards = new StageRewardAdapter(Located.Stages.GetStageInfo(stageId).stageInfo);
        view.BindLootReward(rewards.GetItemReward(difficulty), rewards.GetGoldReward(difficulty));
    }
}

/// What a stage is shown to give: its own reward, or its quick loot once it is won on HARD.
public sealed class StageRewardAdapter(StageInfo stage)
{
    public ItemAmountPair? GetItemReward(int difficulty) =>
        stage.Model.IsHardDone ? stage.GetTodaysLoot() : stage.GetLevelInfoOfDifficulty((StageInfo.Difficulty)difficulty).reward;

    public ItemAmountPair GetGoldReward(int difficulty) => new(Inventory.Instance.GetItem(GlobalConstants.GOLD_ID)!,
        stage.Model.IsHardDone ? 0 : new StageGoldRewardComputationHandler().Handle(stage, (StageInfo.Difficulty)difficulty));
}
