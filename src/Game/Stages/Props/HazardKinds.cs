using Tolvane.Brawlers;
using Tolvane.Combat;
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
        Call(Deactivate, onDuration);
    }

    public void Deactivate()
    {
        if (!isOn) return;
        isOn = false;
        Call(Activate, offDuration);
        Call(Warn, MathF.Max(0, offDuration - WarningTime));
    }

    /// The tips come out before the rest does.
    void Warn() => animator?.Set("warning", true);

    protected override void Update()
    {
        if (isPause) return;
        animator?.Set("is on", isOn);
        if (!isOn) return;
        tickElapsedTime += Time.Delta;
        if (tickElapsedTime < tickInterval) return;
        tickElapsedTime = 0;
        if (!isDamageSuppressed) HitTargets();
    }
}

/// A burning floor: hurts, and sets on fire.
public sealed class HazardFirePool : StageHazard
{
    public AttackHitValues? dmgBurnModifier;

    /// Of a burn, and between its blows.
    public float dmgBurnDuration = 5, dmgBurnInterval = 0.5f;

    /// What its own proxy fighter strikes with.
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
        if (animator != null) animator.Speed = 1;
    }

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
        foreach (var character in collidedCharacterList)
            Burnable.TryBurn(character, new(source, dmgBurnModifier, dmgBurnDuration, dmgBurnInterval));
    }

    /// Whoever leaves takes the fire along.
    public override void OnExit(Character character)
    {
        if (!PauseButton.isPaused && isBurnToggle) TryBurn();
        base.OnExit(character);
    }
}

/// Stands for a hazard where a fighter is asked for: as the source of burns. Nobody can touch it.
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
        explosion.defaultDamage = new() { damage = (int)((PlayerCharacterContainer.currentPlayer?.hpVital.total ?? 0) * explosionShare), damageAmp = 1 };
        explosion.Node.IsActive = true;
    }

    public void DestroyObject() => Node.Destroy();
}

/// Feels for feet, for a mine.
public sealed class HazardProximityDetonator : Component
{
    public HazardProximity hazardProximity = null!;
    public List<string> hitTags = [];
    public bool hitsAirborne;

    protected override void OnTriggerEnter(Collider other) => Feel(other);

    /// Whoever jumped into its reach comes down in it.
    protected override void OnTriggerStay(Collider other) => Feel(other);

    void Feel(Collider other)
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
        if (hitTags.Contains(entering.Node.Tag) && !character.collidedCharacterList.Contains(entering)) character.collidedCharacterList.Add(entering);
    }

    public override void OnExit(Character leaving) => character.collidedCharacterList.Remove(leaving);
}
