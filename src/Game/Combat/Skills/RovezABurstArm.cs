using System.Numerics;
using Tolvane.Combat.CombatMechanics;

namespace Tolvane.Combat.Skills;

/// One fist of RovezA's burst. Hits each target once per extension.
public sealed class RovezABurstArm : FistArm
{
    readonly List<HitBox> previousHits = [];

    public IAttack? AttackInstance { get; set; }
    public IDamagePipeline DamagePipeline { get; set; } = null!;

    // The angle form of Expand ends in this one.
    public override void Expand(Vector2 targetPoint, float expandSpeed)
    {
        DamagePipeline.Process(AttackInstance);
        base.Expand(targetPoint, expandSpeed);
        ResetExtension();
    }

    public override void Expand(float expandSpeed)
    {
        DamagePipeline.Process(AttackInstance);
        base.Expand(expandSpeed);
        ResetExtension();
    }

    void ResetExtension()
    {
        Cancel(DelayedOnMax);
        previousHits.Clear();
    }

    public override void CheckHit()
    {
        var targets = GetTargetsProvider();
        DamagePipeline.DoAttack(fistHitValues, targets);
        AddToPreviousHits(targets.Targets);
    }

    public ITargetsProvider GetTargetsProvider() => new TargetsProvider([.. FindInFist().Except(previousHits)]);

    public void AddToPreviousHits(HitBox?[] hitBoxes) => previousHits.AddRange(hitBoxes.OfType<HitBox>());
}
