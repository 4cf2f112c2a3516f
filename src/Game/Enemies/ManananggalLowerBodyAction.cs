namespace Tolvane.Enemies;

/// Legs without a head. They only run about, but the rest of her dies with them.
public sealed class ManananggalLowerBodyAction : EnemyAction
{
    public ManananggalUpperBodyAction upperBodyAction = null!;

    public override void AddStart()
    {
        base.AddStart();
        // Whoever sends her in speaks to the legs; the other half starts after them.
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
