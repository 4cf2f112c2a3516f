using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Progression;
using Tolvane.Roguelite;
using Tolvane.Stages.Screens;

namespace Tolvane.Brawlers;

/// Starts the jump or the charge attack of the brawler in play.
public class ActionButton : BattleButton
{
    /// In percent, and by how much.
    const int AlacrityChance = 20;
    const float AlacritySeconds = 0.1f;

    public UnlockablePlayerMovesName moveName;

    bool touchStartFlip;

    protected bool IsCharge => moveName == UnlockablePlayerMovesName.CHARGE_ATTACK;

    /// What the move costs the brawler in play.
    public int staminaCost =>
        Player is { } player ? Player.CostOf(Skill(player), IsCharge ? player.chargeCostReduction : player.jumpCostReduction) : 0;
    public bool isStaminaShort => Player is { } player && player.staminaVital.current < staminaCost;
    public MoveCharges? Charges => Player is { } player ? ChargesOf(player) : null;
    public override float CooldownRate => Charges?.Rate ?? 0;

    SkillData? Skill(Player player) => IsCharge ? player.data.chargeSkill : player.data.jumpAtkSkill;
    MoveCharges ChargesOf(Player player) => IsCharge ? player.playerAction.ChargeCharges : player.playerAction.JumpCharges;

    protected override void Start()
    {
        Subscribe<DoubleUpPerkActivateSignal>(_ => ActivateDoubleUpSignal());
        Subscribe<AlacrityTriggerActivationSignal>(_ => AlacrityProc());
    }

    void ActivateDoubleUpSignal()
    {
        if (!IsCharge || PlayerCharacterContainer.instance is not { } team) return;
        foreach (var package in team.playerPackageInstances) package?.player.playerAction.ChargeCharges.AddCharge();
    }

    void AlacrityProc()
    {
        if (!IsCharge && App.Dice.Whole(0, 100) < AlacrityChance) Charges?.Pass(AlacritySeconds);
    }

    protected override void Update()
    {
        PassTime();
        base.Update();
    }

    void PassTime()
    {
        if (PauseButton.isPaused || PlayerCharacterContainer.instance is not { } team) return;
        foreach (var package in team.playerPackageInstances)
            if (package != null) ChargesOf(package.player).Pass(Time.Delta * (1 + package.player.cooldownSpeed.floatVal));
    }

    /// The move goes where the brawler looked when the finger came down.
    protected override void OnPointerDown() => touchStartFlip = Player?.isFlipped ?? false;

    protected override bool IsOffered(Player player) => player.playerAction.unlockableMoves.IsMoveUnlocked(moveName);

    protected override bool IsCharged(Player player) => ChargesOf(player).Count > 0;

    /// A basic blow may be cut short, others not. Who is held strikes free.
    protected override bool IsFree(Player player)
    {
        var action = player.playerAction;
        if (action.isFlinching || action.isDown || action.isDead || player.movement.isAirborne) return false;
        return !action.isAttacking || !action.isSpecialAttackMode
            && action.AttackType is not (AttackType.CHARGE or AttackType.JUMP or AttackType.DASH);
    }

    protected override void Execute(Player player)
    {
        if (IsCharge) TryChargeAttack(player);
        else TryJumpAttack(player);
    }

    void TryJumpAttack(Player player)
    {
        if (!player.GetController()!.jumpEnabled || !player.playerAction.CanJumpAttack() || !player.TryJumpAttack()) return;
        Begin(player);
        player.playerAction.JumpAttack();
        Use(player, player.jumpCooldown.floatVal);
    }

    protected virtual void TryChargeAttack(Player player)
    {
        if (!player.GetController()!.chargeEnabled || !player.TryChargeAttack()) return;
        Begin(player);
        player.playerAction.ChargeAttack();
        Use(player, player.chargeCooldown.floatVal);
    }

    void Begin(Player player)
    {
        player.Flip(touchStartFlip);
        player.movement.Idle();
        player.action.Stop();
    }

    void Use(Player player, float reduction) =>
        ChargesOf(player).Use((Skill(player)?.GetStatValue(SkillData.StatName.COOLDOWN) ?? 0) * (1 - reduction));
}
