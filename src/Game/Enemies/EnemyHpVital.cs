using Tolvane.Combat;
using Tolvane.Core;

namespace Tolvane.Enemies;

/// Hit points that grow with the difficulty, and end the enemy when they are gone.
public class EnemyHpVital : Vital
{
    /// By stage difficulty.
    public float[] hpDifficultyMultipliers = [];

    Enemy enemy = null!;

    protected override void Awake() => enemy = Get<Enemy>();

    public float GetHpMultiplier(int difficulty) =>
        difficulty >= 0 && difficulty < hpDifficultyMultipliers.Length ? hpDifficultyMultipliers[difficulty] : 1;

    public override void Init(int current, int total)
    {
        var hp = (int)(GetHpMultiplier((int)GameManager.instance!.stageDifficulty) * total);
        base.Init(hp, hp);
    }

    public override void OnZero()
    {
        enemy.action.OnDeath();
        if (enemy.GetController() is { } controller) controller.hasControl = false;
    }
}
