using System.Numerics;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Core;
using Tolvane.Engine.Physics;

namespace Tolvane.Combat.Skills;

/// A fan or a whirlwind that flies on and cuts everybody in it again and again.
public sealed class VirazFanAccelerated : AcceleratedProjectile
{
    public Character casterCharacter = null!;
    public AttackHitValues hitValues = null!;
    public float hitInterval = 0.5f, timeToLive = 10;
    public string[] collidingTags = [GlobalConstants.ENEMY_TAG];

    readonly List<HitBox> collidedHitboxes = [];
    HitBox?[] targets = [];
    float timer;

    public IAttack? AttackInstance { get; set; }
    public IDamagePipeline DamagePipeline { get; set; } = null!;

    protected override void Start()
    {
        timer = timeToLive;
        Node.Scale *= new Vector2(direction.X < 0 ? -1 : 1, 1);
        DamagePipeline.Process(AttackInstance);
        CallRepeatedly(DealDamage, 0, hitInterval);
    }

    protected override void Update()
    {
        base.Update();
        timer -= Time.Delta;
        if (timer <= 0) Node.Destroy();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!collidingTags.Contains(other.Node.Tag) || HitBox.Of(other) is not { } box) return;
        if (!collidedHitboxes.Contains(box)) collidedHitboxes.Add(box);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (HitBox.Of(other) is { } box) collidedHitboxes.Remove(box);
    }

    /// Over a copy: who dies of it leaves the list meanwhile.
    void DealDamage()
    {
        if (!Node.IsActiveInTree || collidedHitboxes.Count == 0) return;
        if (targets.Length != collidedHitboxes.Count) targets = new HitBox?[collidedHitboxes.Count];
        for (var i = 0; i < targets.Length; i++) targets[i] = CanBeHit(collidedHitboxes[i]) ? collidedHitboxes[i] : null;
        hitValues.SetOnCastFlairs(Node);
        DamagePipeline.DoAttack(hitValues, new TargetsProvider(targets));
    }

    static bool CanBeHit(HitBox box) => box is { IsDestroyed: false, Enabled: true } && box.character is not { action.isDead: true };
}
