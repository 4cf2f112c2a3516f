using System.Numerics;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Combat.Skills;

/// A shot: flies straight to one side and ends in whom it hits. Whoever fires it sets source, attack and facing before it starts.
public class HorizontalProjectile : Component
{
    public Character? sourceCharacter;
    public bool destroyOnHit = true;
    public float speed = 10;

    /// Out of the muzzle.
    public float xForwardOffset = 0.3f;
    public AttackHitValues attackHitValues = new();
    public float maxTimeToLive = 5;
    public List<string> hitTags = [];

    /// Ends on contact and hurts nobody.
    public bool isShell;
    public bool hitOncePerTarget = true;
    public ClipVolumeData? onHitSfx;

    /// Flies left.
    public bool isFlipped;

    readonly List<HitBox> hits = [];

    public IAttack? AttackInstance { get; set; }
    public IDamagePipeline? DamagePipeline { get; set; }

    protected override void Start()
    {
        Call(Destroy, maxTimeToLive);
        var side = isFlipped ? -1 : 1;
        Node.Scale = new(side, 1);
        Node.WorldPosition += new Vector2(side * xForwardOffset, 0);
        DamagePipeline ??= new DefaultDamagePipeline((object?)sourceCharacter ?? this);
        DamagePipeline.Process(AttackInstance);
    }

    protected override void FixedUpdate() => Node.WorldPosition += new Vector2((isFlipped ? -speed : speed) * GameTime.StepLength, 0);

    protected override void OnTriggerEnter(Collider other)
    {
        if (!IsDestroyed && hitTags.Contains(other.Node.Tag)) TryHit(other);
    }

    public void TryHit(Collider met)
    {
        if (!isShell)
        {
            if (HitBox.Of(met) is not { } hitBox || hitOncePerTarget && hits.Contains(hitBox)) return;
            HitTarget(hitBox);
        }
        if (destroyOnHit) Destroy();
    }

    public virtual void HitTarget(HitBox hitBox)
    {
        DamagePipeline!.DoAttack(attackHitValues, GetTargetsProvider(hitBox));
        StaticAudioSource.Play(onHitSfx, oneShot: true);
        hits.Add(hitBox);
    }

    public static ITargetsProvider GetTargetsProvider(HitBox hitBox) => new TargetsProvider([hitBox]);

    /// The whole shot, not only this component of it.
    public new void Destroy() => Node.Destroy();
}
