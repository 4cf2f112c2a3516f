using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Stages;

/// One stage of the catalogue.
public sealed class StageInfo : Asset
{
    public enum Difficulty { EASY, MEDIUM, HARD }

    public int chapterNumber = 1, stageNumber = 1;
    public bool isTutorial;
    public StageLevelInfo easyLevel = new(), mediumLevel = new(), hardLevel = new();

    /// Nothing for the middle one, which no menu offers.
    public StageLevelInfo GetLevelInfoOfDifficulty(Difficulty difficulty) => difficulty switch
    {
        Difficulty.EASY => easyLevel,
        Difficulty.HARD => hardLevel,
        _ => new(),
    };
}

/// Marks that a stage was just completed, for what greets the player afterwards.
public static class StageFlagControl
{
    public static void DeleteStageCompletedFlag()
    {
        Persistence.PlayerPrefs.DeleteKey(GlobalConstants.STAGE_COMPLETED_FLAG_KEY);
        Persistence.PlayerPrefs.DeleteKey(GlobalConstants.FIRST_CLEAR_FLAG_KEY);
    }
}
