using Tolvane.Roguelite;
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

    // Older records lack the fields below and load with these defaults.

    public List<int> brawlerPerks = [];

    /// The brawlers who were not in play. `currentHp` and `currentBurstMeter` belong to the one who was.
    public List<Reserve> reserves = [];
    public int kills, feastKills, stackingPowerKills, healsUsed, revivesUsed;

    /// What `currentHp` was out of.
    public float totalHp;

    /// Saved while a reward was open: the cards, or the wheel that comes before them.
    public bool isCardOwed, isWheelOwed;

    /// The cards that lay open, so that the same ones come back. None before they were dealt.
    public List<DealtCard> dealtCards = [];
    public int refreshesUsed;

    public sealed class DealtCard
    {
        public int perkId;
        public PerkSystem.PerkType kind;
        public bool isNew;
    }

    public sealed class Reserve
    {
        public int brawlerId;

        /// Shares of the meters' totals. Without health the brawler is knocked out.
        public float health, burst;
    }

    internal string StageId => $"{chapterNum}-{stageNum}";

    /// It records a run, and holds no value that play could not have written.
    internal bool IsSound => chapterNum != 0 && Enum.IsDefined(difficulty)
        && selectedPerksIndex != null && selectedPerksIndex.Count == selectedPerksIndexIsElite?.Count
        && currentSectionIndex >= 0 && currentGoldGained >= 0 && currentBurstMeter >= 0
        && currentHp is >= 0 and < int.MaxValue && stageTime is >= 0 and < int.MaxValue
        && kills >= 0 && feastKills >= 0 && stackingPowerKills >= 0 && healsUsed >= 0 && revivesUsed >= 0 && refreshesUsed >= 0
        && reserves.TrueForAll(static reserve => reserve is { health: >= 0 and <= 1, burst: >= 0 and <= 1 });
}
