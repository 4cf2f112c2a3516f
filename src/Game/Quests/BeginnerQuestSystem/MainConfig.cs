using Tolvane.Engine;
using Tolvane.Tutorial;

namespace Tolvane.Quests.BeginnerQuestSystem;

/// Settings of the beginner quest track.
public sealed class MainConfig : Asset
{
    /// In days.
    public int featureDuration = 7;
    public ConditionState _unlockRequirement = new();
}
