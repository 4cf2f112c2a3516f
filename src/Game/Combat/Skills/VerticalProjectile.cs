using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Combat.Skills;

/// A missile: rises out of view in one place and falls from the sky in another, onto whoever still stands there.
public sealed class VerticalProjectile : Component
{
    public Character? sourceCharacter;
    public bool destroyOnHit = true, destroyOnLand = true;
    public Action? onShiftToLaunchingMode, onShiftToLandingMode, onHitActions, onLandActions;
    public float speed = 5;
    public float yLaunchOffset = 0.6f;
    public AttackHitValues attackHitValues = new();
    public List<string> hitTags = [];
    public bool isShell;

    /// What is seen; its height is the missile's height over the floor.
    public SceneNode bulletSpriteTransform = null!;
    public Animator? animator;

    /// Lies on the floor where it is going to fall.
    public SceneNode? warning;

    /// Above the camera's area, where it turns round.
    public float maxYVanishingOffset = 1;

    /// From this height down it hits.
    public float canHitHeight = 1;
    public float landOffset;
    public bool launchOnStart = true;

    readonly List<HitBox> collidedHitboxes = [];
    Vector2 launchingPosition, landingPosition;
    float maxY;

    public bool isLaunching { get; private set; }
    public bool isLanded { get; private set; }
    public bool canHit { get; private set; }

    public void SetPositions(Vector2 launchPos, Vector2 landPos) => (launchingPosition, landingPosition) = (launchPos, landPos);

    protected override void Start()
    {
        maxY = (CameraAreaBounds.GetActiveAreaBounds()?.bounds.Bounds.Max.Y ?? Node.WorldPosition.Y + 6) + maxYVanishingOffset;
        if (launchOnStart) StartLaunch();
        else StartLand();
    }

    public void StartLaunch()
    {
        isLaunching = true;
        if (warning != null) warning.IsActive = false;
        animator?.Set("is launching", true);
        Node.WorldPosition = launchingPosition;
        bulletSpriteTransform.Position = new(0, yLaunchOffset);
        onShiftToLaunchingMode?.Invoke();
    }

    public void StartLand()
    {
        isLaunching = false;
        if (warning != null) warning.IsActive = true;
        Node.WorldPosition = landingPosition;
        bulletSpriteTransform.Position = default;
        bulletSpriteTransform.WorldPosition = new(bulletSpriteTransform.WorldPosition.X, maxY);
        onShiftToLandingMode?.Invoke();
    }

    protected override void Update()
    {
        if (isLanded) return;
        var move = speed * Time.Delta;
        if (isLaunching)
        {
            bulletSpriteTransform.Position += new Vector2(0, move);
            if (bulletSpriteTransform.WorldPosition.Y >= maxY) OnMaxYReached();
            return;
        }
        bulletSpriteTransform.Position -= new Vector2(0, move);
        var height = bulletSpriteTransform.Position.Y;
        if (height <= canHitHeight && !canHit) OnCanHitHeightReached();
        if (height <= landOffset) OnLanded();
    }

    public void OnMaxYReached()
    {
        animator?.Set("is launching", false);
        StartLand();
    }

    public void OnCanHitHeightReached()
    {
        canHit = true;
        HitCollided();
    }

    public void HitCollided()
    {
        foreach (var hitBox in collidedHitboxes.ToArray())
            if (hitBox.Alive() && !isShell) OnHit(hitBox);
    }

    public void OnLanded()
    {
        isLanded = true;
        bulletSpriteTransform.Position = new(0, landOffset);
        onLandActions?.Invoke();
        if (destroyOnLand) Node.Destroy();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!hitTags.Contains(other.Node.Tag)) return;
        if (canHit) TryHit(other);
        else if (HitBox.Of(other) is { } hitBox) collidedHitboxes.Add(hitBox);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (hitTags.Contains(other.Node.Tag) && HitBox.Of(other) is { } hitBox) collidedHitboxes.Remove(hitBox);
    }

    public bool TryHit(Collider met)
    {
        if (isShell || HitBox.Of(met) is not { } hitBox) return false;
        OnHit(hitBox);
        return true;
    }

    public void OnHit(HitBox hitBox)
    {
        var blow = HitBox.HitProperties.Init();
        blow.attackType = attackHitValues.attackType;
        if (sourceCharacter is { } source)
            blow.damage = source.GetDamage(attackHitValues.GetPowerDifficultyScaled(), attackHitValues.attackType);
        (blow.hitsGrounded, blow.sourceCharacter, blow.sourceTransform) = (attackHitValues.hitsGrounded, sourceCharacter, Node);
        blow.onHitEffect = attackHitValues.onHitEffect;
        hitBox.ReceiveDamage(blow, willFlinch: true, willKnockUp: true);
        onHitActions?.Invoke();
        if (destroyOnHit) Node.Destroy();
    }
}
