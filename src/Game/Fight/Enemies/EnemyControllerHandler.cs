using Tolvane.Fight.Stages;

namespace Tolvane.Fight.Enemies;

/// <summary>Switches all enemies on and off together.</summary>
public static class EnemyControllerHandler
{
    public static void SetControl(bool hasControl) => StageModel.Current.PauseEnemies = !hasControl;
}
