using Tolvane.Combat;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Enemies;

/// The small bar over an enemy's head.
static class HeadBar
{
    /// Interface units to world units.
    const float ToWorld = 1 / 120f;

    public static SceneNode Build(Character enemy, float height)
    {
        var gauge = new Gauge { tone = Look.HotTone, line = 2.5f };
        var fill = new Image { catchesTouches = false };
        var look = new FillLook { source = fill, gauge = gauge, showsLoss = true };
        var bar = new SceneNode("bar")
        {
            Rect = new() { Size = new(100, 13) },
            Scale = new(ToWorld),
            Components = { new WorldCanvas { SortingOrder = 1 }, gauge, fill, look },
        };
        return new("head bar")
        {
            Position = new(0, height),
            Children = { bar },
            Components = { new EnemyHpVisualizer { enemyCharacter = enemy, vitalObject = bar, imageHPBar = fill, setsScale = false } },
        };
    }
}
