using Tolvane.Stages;

namespace Tolvane.Persistence;

/// A roguelite run that can be taken up again.
public sealed class RogueliteSessionData
{
    /// Perks in the order in which they were chosen, and which of them were elite.
    public List<int> selectedPerksIndex = [];
    public List<bool> selectedPerksIndexIsElite = [];
    public int currentGoldGained;
    public float currentHp;
    public int currentBurstMeter, currentSectionIndex;
    public float stageTime;
    public StageInfo.Difficulty difficulty;
    public int chapterNum, stageNum;

    internal string StageId => $"{chapterNum}-{stageNum}";

    /// It records a run, and holds no value that play could not have written.
    internal bool IsSound => chapterNum != 0 && Enum.IsDefined(difficulty)
        && selectedPerksIndex != null && selectedPerksIndex.Count == selectedPerksIndexIsElite?.Count
        && currentSectionIndex >= 0 && currentGoldGained >= 0 && currentBurstMeter >= 0
        && currentHp is >= 0 and < int.MaxValue && stageTime is >= 0 and < int.MaxValue;
}
