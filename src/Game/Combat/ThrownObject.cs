using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Stages.Props;
using Tolvane.Stages.Screens;

namespace Tolvane.Combat;

/// Makes a thing, or a fighter, fly over the floor for a fixed time and distance, and strike once whomever it meets.
public class ThrownObject : Component
{
    const int FramesPerSearch = 3;
    const float ProbeStep = 0.1f, LeastHalfWidth = 0.15f;

    /// The floor is seen at a slant, so that the way up the street looks shorter.
    const float PerspectiveFactor = 0.64278764f;

    public List<string> hitTags = [];
    public bool isObstacleColliding = true;
    public bool hitsAirborne;
    public float throwDuration = 1;
    public float throwDistance = 1;
    public AttackHitValues? hitValues;
    public bool destroyOnEnd;

    /// What is seen leaves the hand at one height, and rises by the other on its way to the floor.
    public SceneNode? figure;
    public float startHeight, arcHeight;

    readonly HashSet<HitBox> collidedHitBoxes = [];
    Vector2 originalScale;
    bool hasScale;
    float halfWidth, throwTimer;

    public event Action? OnThrowStart, OnThrowLanded;

    public Character? throwerCharacter { get; private set; }
    public Direction2D direction { get; private set; }
    public Vector2 thrownDirection { get; private set; }
    public IAttack? AttackInstance { get; set; }
    public float speed => throwDistance / throwDuration;
    public bool IsFlying => throwTimer > 0;
    public Character? thrownCharacter => Find<Character>();

    public static float GetCosPerspectiveVal() => PerspectiveFactor;

    public static bool TryThrow(
        SceneNode what, Vector2 throwDirection, bool applyPerspectiveDirection, Character? thrower, HitBox? exemptedHitBox,
        [NotNullWhen(true)] out ThrownObject? thrown)
    {
        thrown = what.FindDownwards<ThrownObject>(includeInactive: true);
        if (thrown == null) return false;
        thrown.Begin(throwDirection * new Vector2(1, applyPerspectiveDirection ? PerspectiveFactor : 1), thrower, exemptedHitBox);
        return true;
    }

    void Begin(Vector2 way, Character? thrower, HitBox? exempted)
    {
        (throwerCharacter, thrownDirection) = (thrower, way);
        direction = way.X < 0 ? Direction2D.LEFT : Direction2D.RIGHT;
        // Whoever brings no attack of his own strikes with his plain strength.
        if (thrower != null) AttackInstance ??= new NonPlayerAttackProvider().GetAttack(thrower);
        ResetValues();
        AddStart();
        thrownCharacter?.action.OnThrown(way);
        if (exempted != null) collidedHitBoxes.Add(exempted);
    }

    protected virtual void AddStart()
    {
        // What strikes nobody still has a size, or it would feel no obstacle and go nowhere.
        halfWidth = MathF.Max(LeastHalfWidth, (hitValues?.attackHitSize.X ?? 0) / 2);
        OnThrowStart?.Invoke();
    }

    protected virtual void ResetValues()
    {
        throwTimer = throwDuration;
        collidedHitBoxes.Clear();
        if (thrownCharacter is { } own) collidedHitBoxes.Add(own.hitBox);
    }

    protected override void FixedUpdate()
    {
        if (throwTimer <= 0 || PauseButton.isPaused) return;
        // The last step is as short as it takes to fly exactly so far.
        var seconds = MathF.Min(GameTime.StepLength, throwTimer);
        throwTimer -= seconds;
        Move(seconds);
        if (throwTimer <= 0) OnEnd();
    }

    void Move(float seconds)
    {
        var step = speed * seconds;
        if (isObstacleColliding) step = Math.Clamp(step, 0, GetMaxMovement(thrownDirection));
        Node.WorldPosition += step * thrownDirection;
        if (!figure.Alive()) return;
        var share = Math.Clamp(throwTimer / throwDuration, 0, 1);
        figure.Position = new(figure.Position.X, share * (startHeight + 4 * arcHeight * (1 - share)));
    }

    protected override void Update()
    {
        if (throwTimer > 0 && !PauseButton.isPaused && Time.Frame % FramesPerSearch == 0 && throwerCharacter.Alive())
            DetectThrowCollision();
    }

    protected virtual void OnEnd() => OnThrowLanded?.Invoke();

    /// How far it may go before something solid is in the way.
    public float GetMaxMovement(Vector2 way)
    {
        var ahead = way.Normalized();
        var from = Node.WorldPosition + ProbeStep * ahead;
        if (!App.Physics.CastCircle(from, halfWidth, ahead, halfWidth, out var hit, GlobalSettings.obstacleMask)) return halfWidth;
        return hit.Collider.Contains(hit.Point) && hit.Distance <= 0 ? 0 : hit.Distance;
    }

    /// Whether somebody new was struck.
    protected virtual bool DetectThrowCollision()
    {
        if (hitValues == null || throwerCharacter is not { } thrower) return false;
        var targets = thrower.action.FindTargets(hitValues, Node.WorldPosition, direction == Direction2D.LEFT, hitTags);
        var isNew = false;
        for (var i = 0; i < targets.Length; i++)
            if (targets[i] is { } target && !collidedHitBoxes.Add(target)) targets[i] = null;
            else isNew |= targets[i] != null;
        if (!isNew) return false;
        var pipeline = new DefaultDamagePipeline(thrower);
        pipeline.Process(AttackInstance);
        pipeline.DoAttack(hitValues, new TargetsProvider([.. targets]));
        return true;
    }

    /// Faces the way it flies.
    public void SetFlipScale()
    {
        if (!hasScale) (originalScale, hasScale) = (Node.Scale, true);
        Node.Scale = direction == Direction2D.LEFT ? originalScale * new Vector2(-1, 1) : originalScale;
    }
}

/// An item that somebody throws. It strikes the first it meets.
public sealed class ThrownItem : ThrownObject
{
    public bool canCollide = true;

    public bool collided { get; private set; }
    public Item? item => Find<Item>();

    protected override void ResetValues()
    {
        base.ResetValues();
        item?.animator?.Trigger(GlobalConstants.ANIMATOR_THROW_ITEM_TRIGGER);
        collided = false;
    }

    protected override bool DetectThrowCollision() => canCollide && !collided && (collided = base.DetectThrowCollision());

    protected override void OnEnd()
    {
        base.OnEnd();
        item?.animator?.Trigger("land");
    }
}

/// A cloud that leaves its thrower from a place beside him, and is gone at the end of its way.
public sealed class SecondHandSmoke : ThrownObject
{
    public Vector2 spawnOffset, spawnMaxOffset;
    public bool randomSpawnOffset;
    public BezierCurve? knockUpCurve;
    public bool downsHit = true;

    protected override void ResetValues()
    {
        base.ResetValues();
        var off = randomSpawnOffset
            ? new(App.Current.Dice.Between(spawnOffset.X, spawnMaxOffset.X), App.Current.Dice.Between(spawnOffset.Y, spawnMaxOffset.Y))
            : spawnOffset;
        if (throwerCharacter is { } thrower)
            Node.WorldPosition = thrower.Node.WorldPosition + off * new Vector2(thrower.isFlipped ? -1 : 1, 1);
        SetFlipScale();
        Node.IsActive = true;
    }

    protected override void OnEnd()
    {
        if (destroyOnEnd) Node.Destroy();
    }

    /// For its clip, which may end earlier than its way.
    public void Hide()
    {
        Node.IsActive = false;
        Enabled = false;
        if (destroyOnEnd) Node.Destroy();
    }

    public void ActivateAttack() { }
}
