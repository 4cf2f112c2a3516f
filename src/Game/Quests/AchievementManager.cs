using Tolvane.Combat;

namespace Tolvane.Quests;

/// Long-term goals. Nobody keeps them yet.
public static class AchievementManager
{
    public static void EnemyTypeDefeated(WeaknessTriangle.Element element) { }
}
