namespace Tolvane.Roguelite;

/// Where the present stage stands, for those who join it later.
public sealed class StageSessionModel
{
    public string StageName { get; set; } = "";
    public bool IsInitialized { get; set; }
    public int CurrentSectionIndex { get; set; }
}

/// What a finished section of a run offers.
public enum RogueliteSectionClearRewardType { BRAWLER_PERK, PERK, SPIN, CLEAR }
