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
}
