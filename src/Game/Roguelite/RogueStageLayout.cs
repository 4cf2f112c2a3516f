using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Roguelite;

/// The rooms of a stage that is put together anew for every run.
public sealed class RogueStageLayout : Asset
{
    /// Minutes in which the star for time is earned.
    public int _clearTime = 10;

    /// What enemies gain with each cleared section, in percent.
    public float GetEnemyEzAtkBonus { get; init; }
    public float GetEnemyEzHpBonus { get; init; }
    public float GetEnemyHardAtkBonus { get; init; }
    public float GetEnemyHardHpBonus { get; init; }

    public int ClearTimeMin => _clearTime;
    public bool IsClear { get; private set; }

    public void LoadProgress() => IsClear = DataManager.GetRogueStageData(Name);

    public void ClearStage()
    {
        IsClear = true;
        DataManager.SaveRogueStageProgress(Name, true);
    }
}
