using Tolvane.Combat.CombatMechanics;
using Tolvane.Engine;

namespace Tolvane.Combat.Skills;

/// Fires a set of burst arms together, through one damage pipeline.
public sealed class RovezABurstController : Component
{
    public List<RovezABurstArm> arms = [];
    public float armSpeed;

    public IAttack? AttackInstance
    {
        get;
        set
        {
            field = value;
            SetArmAttackInstance(value);
        }
    }

    protected override void Awake() => SetArmDamagePipeline(new DefaultDamagePipeline(this));

    /// Sends one idle arm out at each angle, in degrees from the owner's facing, as long as idle arms are left.
    public void Burst(float[] rotations)
    {
        var next = 0;
        foreach (var arm in arms)
        {
            if (next == rotations.Length) return;
            if (!arm.isActive) arm.Expand(rotations[next++], armSpeed);
        }
    }

    /// Sends every arm out in the direction it points in.
    public void Burst()
    {
        foreach (var arm in arms) arm.Expand(armSpeed);
    }

    public void Disable()
    {
        foreach (var arm in arms) arm.Node.IsActive = false;
    }

    public void SetArmAttackInstance(IAttack? attack)
    {
        foreach (var arm in arms) arm.AttackInstance = attack;
    }

    public void SetArmDamagePipeline(IDamagePipeline pipeline)
    {
        foreach (var arm in arms) arm.DamagePipeline = pipeline;
    }
}
