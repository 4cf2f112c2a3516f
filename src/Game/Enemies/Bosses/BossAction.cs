using System.Numerics;
using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Combat.Skills;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Enemies.Bosses;

/// What all bosses share: how a special or a wound-up charge attack starts, and how a hit breaks it off.
/// A boss adds its skills, their order and its moves.
public abstract class BossAction : EnemyAction
{
    const int SpecialArmorLevel = 2, SpecialArmorPieces = 2;
    const float SummonsComeAt = 0.5f;

    protected static bool isHard => GameManager.instance!.stageDifficulty == StageInfo.Difficulty.HARD;

    protected static bool isTutorial => GameManager.GetSelectedStageInfo() is { isTutorial: true };

    /// Whom its decision loop fights.
    protected Character? target => controller?.targetCharacter.OrNone();

    /// For helpers that come once half of the hit points are gone.
    protected bool CanCallHelp(CoolingDownSkill summon) => summon.CanBeUsed() && character.hpVital.GetRate() <= SummonsComeAt;

    // Specials: start, loop and end clips

    /// Armoured, busy for all the clips, and out of the loop clip after the first two. The base StartSpecial follows.
    protected void PrepareSpecial(CoolingDownSkill? skill, MultiAnimationClipModifier clips)
    {
        ResetEndSpecial(clips.GetModifiedLength(0, 2));
        attackTimer = clips.GetModifiedLength();
        skill?.Activate();
        ArmorSpecial();
    }

    /// While a piece is left, hits neither make it flinch nor knock it up.
    protected void ArmorSpecial(int pieces = SpecialArmorPieces) => SetSuperArmor(SpecialArmorLevel, pieces, isUpdate: false);

    // Charge attacks: the charge clip for a time, then the charge attack clip

    protected void BeginWindUp(float seconds)
    {
        attackTimer = seconds;
        ToCharge();
        Call(EndCharge, seconds);
    }

    public void ToCharge()
    {
        isCharging = true;
        animationController.StartCharge();
    }

    public override void EndCharge()
    {
        if (!isCharging) return;
        StopCharging();
        ChargeAttack();
    }

    protected void StopCharging()
    {
        isCharging = false;
        animationController.EndCharge();
    }

    protected void PlayChargeAttack()
    {
        attackTimer = actionClips.chargeAttackClip!.Length;
        AttackType = AttackType.CHARGE;
        animationController.TriggerChargeAttack();
    }

    // Interruptions

    protected override void Interrupt()
    {
        BreakOffSpecial();
        BreakOffWindUp();
    }

    protected virtual void BreakOffWindUp()
    {
        if (!IsPending(EndCharge)) return;
        Cancel(EndCharge);
        StopCharging();
    }

    /// The base ends a charge before it reports the knock-up, which would let the wound-up attack go.
    public override void KnockUp(BezierCurve knockUpCurve)
    {
        if (!resistsKnockUp) BreakOffWindUp();
        base.KnockUp(knockUpCurve);
    }

    public override void OnBeingGrabbed(Character grabber)
    {
        Interrupt();
        base.OnBeingGrabbed(grabber);
    }

    // Projectiles and beams

    /// A copy that goes with the active section.
    protected static T Launch<T>(T template, Vector2 at) where T : Component
    {
        var copy = template.Copy(Section.GetActiveSection()?.Node, at);
        copy.Node.IsActive = true;
        return copy;
    }

    protected BloodBurst FireBeam(BloodBurst template, Vector2 from, Direction2D direction)
    {
        var beam = template.Copy();
        beam.casterCharacter = character;
        beam.AttackInstance = new NonPlayerAttackProvider().GetAttack(character);
        beam.StartBeam(from, direction);
        return beam;
    }

    // Basic attacks and summons

    /// The next attack within the combo time is the next step.
    protected void AdvanceCombo()
    {
        SetAttackCounter(AttackCounter + 1);
        SetAttackCounterTimer(GlobalSettings.comboMaxTime);
    }

    /// A summoned enemy takes the boss's element and target, and its level where no stage gives one.
    protected void Enlist(SceneNode summon)
    {
        if (summon.Find<Enemy>() is not { } helper) return;
        helper.element = enemy.element;
        helper.level = enemy.level;
        if (helper.GetController() is { } mind) mind.targetCharacter = target;
    }
}
