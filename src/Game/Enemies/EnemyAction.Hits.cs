using Tolvane.Combat;
using Tolvane.Core.Sound;
using Tolvane.Core;
using Tolvane.Stages;

namespace Tolvane.Enemies;

/// Taking blows: what armour absorbs, and what breaks off whatever the enemy was doing.
public partial class EnemyAction
{
    /// Armour that takes whole hits, as long as pieces of it are left, or that never yields.
    protected bool isFlinchproof => sturdyLevel > 0 || fragmentArmorLevel > 0 && fragmentArmorCount > 0;

    public override void OnBeingHit(HitBox.HitResult hitResult, HitBox.HitProperties hitProperties, OnHitEffect? onHitEffect, bool doFlinch)
    {
        var isTick = hitProperties.attackType == AttackType.DoT;
        if (isFrozen && doFlinch) ThawImmediate();
        if (isGrabbed) TakeHeldHit();
        else
        {
            if (!isTick) DropItem();
            if (doFlinch) knockUpController?.OnInterrupted();
            if (doFlinch && !isFlinchproof)
            {
                if (!isTick) FaceTransform(hitProperties.sourceTransform);
                Flinch();
            }
        }
        if (doFlinch) CheckSuperArmor(onHitEffect);
        else if (IsBurning()) character.ShowOnHitEffect(onHitEffect);
    }

    void TakeHeldHit()
    {
        if (++grabHitReceivedCounter >= battleStats.maxGrabHitReceivable)
        {
            ReleaseFromGrab();
            return;
        }
        knockUpController?.OnInterrupted();
        Flinch();
    }

    public override void Flinch()
    {
        if (isDead || isFlinchproof || movement.isAirborne) return;
        flinchTimer = GlobalSettings.enemyFlinchingTime;
        animationController.TriggerFlinch();
        OnFlinch();
    }

    /// Pieces of armour are counted, and the blow shows what took it.
    public virtual void CheckSuperArmor(OnHitEffect? onHitEffect)
    {
        if (movement.isAirborne)
        {
            juggleCount--;
            character.ShowOnHitEffect(onHitEffect);
        }
        else if (fragmentArmorLevel > 0)
        {
            if (fragmentArmorCount <= 0) return;
            SetSuperArmor(fragmentArmorLevel, fragmentArmorCount - 1, isUpdate: true);
            if (fragmentArmorCount <= 0) OnSuperArmorBreak(onHitEffect);
            else OnSuperArmorHit(onHitEffect);
        }
        else if (sturdyLevel > 0) OnRedArmorHit(onHitEffect);
        else character.ShowOnHitEffect(onHitEffect);
    }

    public virtual void OnRedArmorHit(OnHitEffect? onHitEffect) => ShowInstead(enemy.redArmorOnHit, onHitEffect);

    public virtual void OnSuperArmorHit(OnHitEffect? onHitEffect)
    {
        StaticAudioSource.Play(superArmorHitSfx, oneShot: true);
        ShowInstead(enemy.yellowArmorOnHit, onHitEffect);
    }

    public virtual void OnSuperArmorBreak(OnHitEffect? onHitEffect)
    {
        StaticAudioSource.Play(superArmorBreakSfx, oneShot: true);
        ShowInstead(enemy.yellowArmorOnBreak, onHitEffect);
        PlaySuperArmorBreakParticles();
    }

    void ShowInstead(OnHitEffect? own, OnHitEffect? fromBlow) =>
        character.ShowOnHitEffect(own != null && fromBlow is { isOverridable: true } ? own : fromBlow);

    /// How many pieces it wears at this difficulty.
    public int GetFragmentArmorCount() => GameManager.instance?.stageDifficulty switch
    {
        StageInfo.Difficulty.EASY => battleStats.fragmentArmorCountEasy,
        StageInfo.Difficulty.MEDIUM => battleStats.fragmentArmorCountMedium,
        StageInfo.Difficulty.HARD => battleStats.fragmentArmorCountHard,
        _ => 0,
    };

    void RestoreArmor()
    {
        if (battleStats.fragmentArmorLevel > 0) SetSuperArmor(battleStats.fragmentArmorLevel, GetFragmentArmorCount(), isUpdate: false);
    }
}
