namespace Tolvane.Enemies;

/// The legs. They only run around, but the upper body dies with them.
public sealed class ManananggalLowerBodyAction : EnemyAction
{
    public ManananggalUpperBodyAction upperBodyAction = null!;

    public override void AddStart()
    {
        base.AddStart();
        // Spawners set up only the legs, which pass it on before the upper body starts.
        upperBodyAction.enemy.addLevel = enemy.addLevel;
        if (upperBodyAction.enemy.GetController() is { } mind && controller != null) mind.visionRadius = controller.visionRadius;
    }

    public override bool CanAttack() => false;
    public override bool CanUseSpecialAttack() => false;

    public override void OnDeath()
    {
        if (isDead) return;
        base.OnDeath();
        upperBodyAction.OnDeath();
    }
}
