using System.Numerics;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Stages.Screens;

namespace Tolvane.Combat.Skills;

/// A beam that grows out of its caster's hands, strikes whatever it covers whenever its clip says so, and withdraws in the end.
public sealed class BloodBurst : Component
{
    public Character casterCharacter = null!;

    /// Stretched to the beam's length; one unit of its scale is this long.
    public SceneNode beamSprite = null!;
    public float unitLength = 1;
    public SceneNode? beamHead, beamRing;
    public AttackHitValues attackHitValues = null!;

    /// In units a second.
    public float beamGrowth = 1;
    public float maxXLength = 20, resetXLength = 5;
    public float duration = 5;
    public bool destroyOnDisable;

    float length, timeToLive;
    AttackHitValues ownHitValues = null!;
    DefaultDamagePipeline pipeline = null!;
    Animator? animator;

    public bool isGrowing { get; private set; }
    public Direction2D beamDirection { get; private set; }
    public IAttack? AttackInstance { get; set; }
    public bool IsBeamFlipped => beamDirection == Direction2D.LEFT;

    protected override void Awake()
    {
        animator = Find<Animator>();
        // The move belongs to all beams of its kind, the length to this one.
        ownHitValues = attackHitValues.Clone();
    }

    protected override void OnDisable() => casterCharacter.OnFlipChange -= OnFlip;

    public void StartBeam(Vector2 startPosition, Direction2D direction)
    {
        Node.IsActive = true;
        casterCharacter.OnFlipChange -= OnFlip;
        casterCharacter.OnFlipChange += OnFlip;
        isGrowing = true;
        Node.WorldPosition = startPosition;
        (length, timeToLive) = (0, duration);
        Face(direction);
        pipeline = new(casterCharacter);
        pipeline.Process(AttackInstance);
        if (beamRing.Alive()) beamRing.IsActive = true;
        Stretch();
    }

    void OnFlip(bool isFlipped)
    {
        if (isGrowing) Face(casterCharacter.GetFacingDirection());
    }

    void Face(Direction2D direction)
    {
        beamDirection = direction;
        Node.Scale = new(IsBeamFlipped ? -1 : 1, 1);
    }

    protected override void Update()
    {
        if (animator != null) animator.Enabled = !PauseButton.isPaused;
        if (PauseButton.isPaused) return;
        if (isGrowing) Grow();
        else Withdraw();
        if (!IsDestroyed && Node.IsActive) Stretch();
    }

    void Grow()
    {
        Node.WorldPosition = casterCharacter.Node.WorldPosition;
        length += beamGrowth * Time.Delta;
        if (length > maxXLength + resetXLength) length = maxXLength;
        timeToLive -= Time.Delta;
        if (timeToLive <= 0) EndBeam();
    }

    /// Towards its far end.
    void Withdraw()
    {
        var step = beamGrowth * Time.Delta;
        Node.WorldPosition += new Vector2(IsBeamFlipped ? -step : step, 0);
        length -= step;
        if (length <= 0) Disable();
    }

    void Stretch()
    {
        beamSprite.Scale = new(MathF.Max(0.01f, length / unitLength), 1);
        if (beamHead.Alive()) beamHead.Position = new(beamSprite.Position.X + length, beamHead.Position.Y);
    }

    public void EndBeam()
    {
        if (!isGrowing) return;
        isGrowing = false;
        if (beamRing.Alive()) beamRing.IsActive = false;
        casterCharacter.action.EndSpecial();
    }

    public void Disable()
    {
        Node.IsActive = false;
        if (destroyOnDisable) Node.Destroy();
    }

    /// Called by its clip.
    public void DetectCollision()
    {
        if (!Node.IsActiveInTree || pipeline == null) return;
        (ownHitValues.attackHitSize.X, ownHitValues.rightFacingOffset) = (length, length / 2);
        var targets = casterCharacter.action.FindTargets(ownHitValues, Node.WorldPosition, IsBeamFlipped);
        pipeline.DoAttack(ownHitValues, new TargetsProvider(targets));
    }
}
