using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Roguelite;

/// The rooms of a stage that is put together anew for every run.
public sealed class RogueStageLayout : Asset
{
    /// Minutes in which the star for time is earned.
    public int _clearTime = 10;

    public int ClearTimeMin => _clearTime;
    public bool IsClear { get; private set; }

    public void LoadProgress() => IsClear = DataManager.GetRogueStageData(Name);

    public void ClearStage()
    {
        IsClear = true;
        DataManager.SaveRogueStageProgress(Name, true);
    }
}
