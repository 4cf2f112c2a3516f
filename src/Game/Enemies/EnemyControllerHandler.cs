using Tolvane.Stages;

namespace Tolvane.Enemies;

/// Switches all enemies on and off together.
public static class EnemyControllerHandler
{
    public static void SetControl(bool hasControl) => StageModel.Current.PauseEnemies = !hasControl;
}
