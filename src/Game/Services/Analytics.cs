using Tolvane.Enemies;

namespace Tolvane.Services;

/// Tells the makers how the game is played, one operation for each event.
public static class Analytics
{
    public static void BeatUpEnemy(Enemy enemy) =>
        Report("beat_up_enemy", ("type", enemy.element.ToString()), ("name", enemy.Node.Name), ("boss", enemy.bossData != null));

    static void Report(string name, params (string Name, object Value)[] parameters) => OutsideServices.Current.Analytics.Report(name, parameters);
}
