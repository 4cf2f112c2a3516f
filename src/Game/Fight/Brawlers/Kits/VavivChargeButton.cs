using Tolvane.Engine;

namespace Tolvane.Fight.Brawlers.Kits;

/// <summary>
/// The button for the charge attack. The brawler Vaviv needs two presses: the first starts her charge, the second releases it. For all other brawlers
/// it works like a plain `ActionButton`.
/// </summary>
public sealed class VavivChargeButton : ActionButton
{
    /// <summary>Asks for the second press. Shown while Vaviv charges, even if her stamina is too low for another charge.</summary>
    public SceneNode releasePrompt;

    VavivAction? vaviv;

    protected override void Update()
    {
        base.Update();
        releasePrompt.IsActive = GetPlayer()?.action is VavivAction { isCharging: true };
    }

    protected override void OnDestroy() => vaviv?.onChargeAtk -= OnChargeAtk;

    public override void TryChargeAttack(Player player)
    {
        if (player.action is not VavivAction action)
        {
            base.TryChargeAttack(player);
            return;
        }
        vaviv?.onChargeAtk -= OnChargeAtk;
        vaviv = action;
        vaviv.onChargeAtk += OnChargeAtk;
        if (action.isCharging) action.ChargeAttack();
        else if (TryPayForStart(player))
        {
            action.overrideCanChangeFacing = true;
            player.Flip(touchStartFlip);
            player.movement.Idle();
            action.Stop();
            action.InitChargeAtk();
        }
    }

    bool TryPayForStart(Player player) =>
        CanInterrupt(player) && player.GetController() is { chargeEnabled: true } && player.TryChargeAttack();

    /// <summary>
    /// Starts the cooldown after every charge attack. Vaviv attacks without a second press if her charge is full or her stamina is used up.
    /// </summary>
    void OnChargeAtk() => UseCharge(vaviv!.player, vaviv.player.chargeCooldown.floatVal);
}
