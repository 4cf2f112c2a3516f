using Tolvane.Fight.Stages;

namespace Tolvane.Persistence;

// Not used by the game itself

public sealed class LevelData
{
    public int currentLevel, currentLevelCap;
}

public sealed class CatData
{
    public int level = 1;
    public bool unlocked;
}

public sealed class StageData
{
    public sealed class DifficultyData
    {
        public bool unlocked, completed;
        public StageCompletionData completionData = new();
    }

    public bool unlocked;
    public DifficultyData[] difficultyData = [new() { unlocked = true }, new(), new()];

    public void UnlockNextDifficulty(StageInfo.Difficulty currentDifficulty)
    {
        if (difficultyData.ElementAtOrDefault((int)currentDifficulty + 1) is { } next) next.unlocked = true;
    }
}
