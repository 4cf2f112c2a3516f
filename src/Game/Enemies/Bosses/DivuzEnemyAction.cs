using Tolvane.Quests;

namespace Tolvane.Enemies;

/// The boss of chapter 1.
public sealed class DivuzEnemyAction : ComboEnemyAction
{
    public override void OnBossDeath() =>
        AchievementManager.BossDefeated(AchievementEvent.DEFEAT_DIVUZ_EASY, AchievementEvent.DEFEAT_DIVUZ_HARD);
}
