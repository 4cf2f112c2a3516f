using Tolvane.Combat;
using Tolvane.Combat.Skills;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Physics;
using Tolvane.Stages;
using Tolvane.Stages.View;

namespace Tolvane.Brawlers.Kits;

/// Voza's spit leaves turrets, his roll freezes, and his burst brings rain with a storm cloud more for each turret.
public sealed class VozaAction : PlayerAction
{
    public VozaChargeAttack vozaChargeAttack = null!;
    public VozaDodgeAttack vozaDodgeAttack = null!;
    public MultiAnimationClipModifier mClipSpecialAttack = new();
    public float rainDuration = 10;
    public SummonSkill stormSpawnSummonSkill = null!;
    public int initialStormCount = 2;

    protected override void Start()
    {
        stormSpawnSummonSkill.onSummonEventHandler += OnSummonEvent;
        base.Start();
    }

    /// He may come into a rain that is already falling. Not at once: on his first entrance he has not started yet.
    protected override void OnEnable() => Call(TakeRainBuffs);

    void TakeRainBuffs() => AmbianceManager.instance?.ReapplyPlayerBuffs();

    public override void StartSpecial()
    {
        ResetEndSpecial(mClipSpecialAttack.GetModifiedLength(0, 2));
        attackTimer = mClipSpecialAttack.GetModifiedLength();
        stormSpawnSummonSkill.count = initialStormCount + vozaChargeAttack.GetTurretCount();
        base.StartSpecial();
        AmbianceManager.instance?.ActiveAmbiance(GlobalConstants.AMBIANCE_RAIN_ID, rainDuration);
        stormSpawnSummonSkill.Activate();
    }

    void OnSummonEvent(SceneNode summon)
    {
        if (summon.Find<VozaStormSpawn>() is not { } cloud) return;
        cloud.sourceCharacter = character;
        cloud.lightningCaller.characterAction = this;
        cloud.lightningCaller.AttackInstance = BurstAttackInstance;
    }
}

public sealed class VozaAnimationController : BrawlerAnimationController
{
    VozaAction Voza => (VozaAction)characterAction;

    public void SpitToDirection() => Voza.vozaChargeAttack.SpitToDirection();
    public void ActivateFreeze() => Voza.vozaDodgeAttack.Activate();
    public void DeactivateFreeze() => Voza.vozaDodgeAttack.Deactivate();
}

/// Summons the storm clouds, from wherever its caster stands.
public sealed class VozaBurstAttack : SummonSkill
{
    const float Beside = 2.5f;

    public override void Activate()
    {
        Node.WorldPosition = caster!.Node.WorldPosition;
        base.Activate();
    }

    /// With no enemy to gather over, a cloud stays near the caster instead of at the world's origin.
    public override void Summon()
    {
        base.Summon();
        if (summons is [.., var cloud] && cloud.WorldPosition == default)
            cloud.WorldPosition = Node.WorldPosition + new System.Numerics.Vector2(App.Dice.Between(-Beside, Beside), 0);
    }
}

/// A storm cloud, which strikes the floor below it at intervals.
public sealed class VozaStormSpawn : Component
{
    public Animator animator = null!;
    public AttackCaller lightningCaller = null!;
    public float initialPause = 0.5f, attackInterval = 1, lifeTime = 5;

    float _lifetimer;

    public Character sourceCharacter { get; set; } = null!;

    protected override void Start() => CallRepeatedly(Attack, initialPause, attackInterval);

    void Attack() => animator.Trigger("attack");

    protected override void Update()
    {
        if (BattlePause.IsOn) PostponeCalls(Time.Delta);
        else _lifetimer += Time.Delta;
        if (_lifetimer > lifeTime || !sourceCharacter.Alive()) Node.Destroy();
    }
}

/// The area around a rolling Voza. It freezes whom it meets, and thaws those who are frozen.
public sealed class VozaDodgeAttack : Component
{
    public Character character = null!;
    public List<string> hitTags = [];
    public float freezeDuration = 3;

    public bool isActive { get; private set; }

    protected override void Start() => Deactivate();

    public void Activate() => Switch(true);
    public void Deactivate() => Switch(false);

    void Switch(bool isOn)
    {
        isActive = isOn;
        Get<Collider>().Enabled = isOn;
    }

    protected override void FixedUpdate()
    {
        Node.WorldPosition = character.Node.WorldPosition;
        // A roll that is cut short never reaches the clip's event.
        if (isActive && !character.movement.isDodgeRolling) Deactivate();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!hitTags.Contains(other.Node.Tag) || !character.movement.isDodgeRolling) return;
        if (other.Owner<HitBox>() is not { } hitBox || hitBox.Node.FindUpwards<IFreezable>() is not { } freezable) return;
        if (hitBox.character is { action.isFrozen: true }) freezable.ThawImmediate();
        else freezable.Freeze(freezeDuration);
    }
}
