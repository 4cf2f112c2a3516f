namespace Tolvane.Fight.Combat;

/// <summary>The action state of a building. A building only plays its special animation. Once it is destroyed, it can no longer be hit.</summary>
public class BuildingAction : CharacterAction
{
    public Vital buildingVital;
    public HitBox HitBox;

    public override void Attack() { }
    public override void KnockUp(BezierCurve knockUpCurve) { }
    public override void OnKnockUp() { }
    public override void StartCharge() => animationController.TriggerSpecialAttack();
    public override void EndCharge() => animationController.TriggerEndSpecialAttack();

    public override void OnBeingHit(HitBox.HitResult hitResult, HitBox.HitProperties hitProperties, OnHitEffect? onHitEffect, bool doFlinch)
    {
        if (isFrozen && doFlinch) ThawImmediate();
        if (fragmentArmorCount <= 0 && hitProperties.attackType != AttackType.DoT) FaceTransform(hitProperties.sourceTransform);
        Flinch();
        character.ShowOnHitEffect(onHitEffect);
        RaiseBeingHit();
        if (buildingVital.GetRate() > 0) return;
        EndCharge();
        HitBox.canBeHit = false;
        Find<Burnable>()?.StopBurn();
    }

    // Not used by the game itself

    public override void Block() { }

    public override void OnDownTimerEnd()
    {
        hitToDownCount = 1;
        animationController.TriggerSpecialAttack();
        base.OnDownTimerEnd();
    }
}
