using Tolvane.Combat;
using Tolvane.Enemies;
using Tolvane.Engine;

namespace Tolvane.Content.Enemies.Bosses;

/// The boss of chapter 1. Fights with his fists alone.
static class DivuzBoss
{
    public static SceneNode Build()
    {
        var kind = new EnemyKind("divuz")
        {
            Skin = "boss",
            HpFactor = 6.5f,
            Blow = 95,
            Speed = 2.4f,
            EngagingPause = 0.7f,
            AttackClips = 3,
            BarHeight = 2.8f,
            Element = WeaknessTriangle.Element.ROCK,
            Stats = new()
            {
                juggleCount = 2,
                fragmentArmorLevel = 2,
                fragmentArmorCountEasy = 3,
                fragmentArmorCountMedium = 4,
                fragmentArmorCountHard = 5,
            },
        };
        var boss = kind.Build(new DivuzEnemyAction(), graph: EnemyGraph.Plain);
        var enemy = boss.Get<Enemy>();
        enemy.IsBoss = true;
        enemy.bossData = new() { Name = "divuz", bossName = "Divuz" };
        return boss;
    }
}
