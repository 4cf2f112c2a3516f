using Tolvane.Engine;
using Tolvane.Tutorial;

namespace Tolvane.Quests.BeginnerQuestSystem;

/// The track of quests that welcomes new players for some days.
public sealed class MainConfig : Asset
{
    /// In days.
    public int featureDuration = 7;
    public ConditionState _unlockRequirement = new();
}
