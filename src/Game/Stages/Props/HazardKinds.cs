using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Core.Sound;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Stages.Screens;

namespace Tolvane.Stages.Props;

/// Spikes that come out of the floor and go back, over and over.
public sealed class HazardSpike : StageHazard
{
    const float tickInterval = 0.5f, WarningTime = 0.45f;

    public float onDuration = 1, offDuration = 1;

    float tickElapsedTime;

    public override void OnStart()
    {
        isOn = false;
        base.OnStart();
    }

    public override void StartAnimation()
    {
        base.StartAnimation();
        Activate();
    }

    public void Activate()
    {
        if (isOn) return;
        isOn = true;
        animator?.Set("warning", false);
        // The first hit comes with the spikes.
        tickElapsedTime = tickInterval;
        StaticAudioSource.Play(startAudioSource, oneShot: true);
        DeactivateAfter(onDuration);
    }

    public void Deactivate()
    {
        if (!isOn) return;
        isOn = false;
        ActivateAfter(offDuration);
        Call(Warn, MathF.Max(0, offDuration - WarningTime));
    }

    public void ActivateAfter(float seconds) => Call(Activate, seconds);
    public void DeactivateAfter(float seconds) => Call(Deactivate, seconds);
    public void UpdateAnimator(bool isOut) => animator?.Set("is on", isOut);

    /// The tips come out before the rest does.
    void Warn() => animator?.Set("warning", true);

    protected override void Update()
    {
        if (isPause) return;
        UpdateAnimator(isOn);
        if (!isOn) return;
        tickElapsedTime += Time.Delta;
        if (tickElapsedTime < tickInterval) return;
        tickElapsedTime = 0;
        if (!isDamageSuppressed) HitTargets();
    }
}

/// Marks the node of a spike's collider.
public sealed class HazardSpikeColliderContainer : Component;

/// A burning floor: hurts, and sets on fire.
public sealed class HazardFirePool : StageHazard
{
    public AttackHitValues? dmgBurnModifier;

    /// Of a burn, and between its blows.
    public float dmgBurnDuration = 5, dmgBurnInterval = 0.5f;

    /// The attack value of the `HazardCharacter` that its burns come from.
    public int dmgBaseValue = 1;

    /// How long the fire stays on and then off; negative for always on.
    public float burnToggleInterval = -1;
    public SceneNode? fireSource;
    public Character? source;
    public float tickInterval = 0.35f;

    float curBurnToggleInterval, curTickInterval;
    bool isBurnToggle = true;

    public int BurnDamage => dmgBaseValue;

    protected override void Start()
    {
        curBurnToggleInterval = burnToggleInterval;
        StartBurning();
    }

    public void StartBurning() => StartAnimation();

    protected override void Update()
    {
        if (PauseButton.isPaused) return;
        curTickInterval += Time.Delta;
        if (curTickInterval <= tickInterval) return;
        curTickInterval -= tickInterval;
        HitTargets();
    }

    public override void HitTargets()
    {
        base.HitTargets();
        if (burnToggleInterval < 0 || ToggleBurn()) TryBurn();
    }

    /// Whether the fire is on after this tick.
    public bool ToggleBurn()
    {
        if (curBurnToggleInterval < 0)
        {
            curBurnToggleInterval = burnToggleInterval;
            isBurnToggle = !isBurnToggle;
        }
        else curBurnToggleInterval -= tickInterval;
        if (fireSource.Alive()) fireSource.IsActive = isBurnToggle;
        return isBurnToggle;
    }

    public void TryBurn()
    {
        if (collidedCharacterList.Count > 0) ActivateBurn();
    }

    public void ActivateBurn()
    {
        foreach (var character in collidedCharacterList)
            Burnable.TryBurn(character, new(source, dmgBurnModifier, dmgBurnDuration, dmgBurnInterval));
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!hitTags.Contains(other.Node.Tag)) return;
        App.Log.RoutineError($"{other.Node.Tag} {other.Node.Name}");
        if (other.Owner<Character>() is { } character && !collidedCharacterList.Contains(character)) collidedCharacterList.Add(character);
    }

    /// Everyone inside is burned once more, the leaver included.
    protected override void OnTriggerExit(Collider other)
    {
        if (!hitTags.Contains(other.Node.Tag) || other.Owner<Character>() is not { } character) return;
        TryBurn();
        collidedCharacterList.Remove(character);
    }
}

/// A character that cannot be hit and stands in for a hazard as the source of burns.
public sealed class HazardCharacter : Character
{
    public HazardFirePool? fireDamage;

    protected override void Awake() => isFlipped = Node.Scale.X < 0;

    public override void InitializeHp(bool useCurrent) { }
    public override bool CanBeHit(bool hitsAirborne, bool hitsDown) => false;
    public override int GetTotalAttack() => fireDamage?.BurnDamage ?? base.GetTotalAttack();
    public override int GetBaseAttack() => 0;
}

/// A mine: goes off once, when somebody steps too near.
public sealed class HazardProximity : StageHazard
{
    public Grenade? explosionObject;

    /// Shows how far it is going to reach.
    public SceneNode? warning;

    /// Of the brawler's hit points.
    public float explosionShare = 0.12f;

    public bool isTriggered { get; private set; }

    public void Activate()
    {
        Node.IsActive = true;
        if (isTriggered) return;
        isTriggered = true;
        animator?.Trigger("explode");
        if (warning.Alive()) warning.IsActive = true;
        StaticAudioSource.Play(startAudioSource, oneShot: true);
    }

    /// Called by its clip, after the blinking that warns.
    public void CreateExplosion()
    {
        if (explosionObject == null) return;
        var explosion = explosionObject.Copy(Node.Parent, Node.WorldPosition);
        var playerHp = PlayerCharacterContainer.currentPlayer?.hpVital.total ?? 0;
        explosion.defaultDamage = new() { damage = (int)(playerHp * explosionShare), damageAmp = 1 };
        explosion.Node.IsActive = true;
    }

    public void DestroyObject() => Node.Destroy();
}

/// Sets a mine off when a character enters its trigger.
public sealed class HazardProximityDetonator : Component
{
    public HazardProximity hazardProximity = null!;
    public List<string> hitTags = [];
    public bool hitsAirborne;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!hazardProximity.Alive() || hazardProximity.isTriggered || !hitTags.Contains(other.Node.Tag)) return;
        if (other.Owner<Character>() is not { } character) return;
        if (hitsAirborne || !character.movement.isAirborne) hazardProximity.Activate();
    }
}

/// Tells a robot that blows itself up who stands in its blast.
public sealed class HitTriggerBomber : StageHazard
{
    public RobotBomberAction character = null!;

    public override void OnEnter(Character entering)
    {
        if (hitTags.Contains(entering.Node.Tag) && !character.collidedCharacterList.Contains(entering))
            character.collidedCharacterList.Add(entering);
    }

    public override void OnExit(Character leaving)
    {
        App.Log.RoutineError(leaving.Node.Name);
        character.collidedCharacterList.Remove(leaving);
    }
}
