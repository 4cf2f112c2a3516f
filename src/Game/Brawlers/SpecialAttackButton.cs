using Tolvane.Combat;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Brawlers;

/// Spends a full energy bar on the burst: a flash holds everybody for a moment, then it begins.
public sealed class SpecialAttackButton : BattleButton
{
    public float burstFlashDuration = 0.5f;

    public event Action? onBurst;

    readonly List<EnemyController> enemyControllers = [];
    Player? bursting;

    public override float FillRate => Player?.energyVital.GetRate() ?? 0;

    protected override bool IsOffered(Player player) => BattleScreenMenu.isBurstUnlock;
    protected override bool IsCharged(Player player) => player.energyVital.current >= player.energyVital.total;

    protected override bool IsFree(Player player)
    {
        if (Stage.IsFightOver) return false;
        var action = player.action;
        return !action.isSpecialAttackMode && !action.isDown && !action.isDead && !player.movement.isAirborne;
    }

    protected override void Execute(Player player) => StartSplash(player);

    public void StartSplash(Player player)
    {
        if (!IsFree(player)) return;
        bursting = player;
        onBurst?.Invoke();
        player.energyVital.Consume(player.energyVital.total);
        // A blow that still ran would keep the burst from beginning.
        player.action.Stop();
        player.action.ResetAttackTimer();
        player.action.isSpecialAttackMode = true;
        player.action.AttackType = AttackType.SPECIAL;
        PauseAllAction(player);
        BattleScreenMenu.instance?.SetBurstFlash();
        player.action.SetInvulnerableTimer(burstFlashDuration + 1);
        Call(ActivateBurst, burstFlashDuration);
        Call(ResumeAllActions, burstFlashDuration);
    }

    void PauseAllAction(Player player)
    {
        player.DisableController();
        player.movement.EndDash();
        player.movement.EndDodgeRoll();
        player.movement.EndJump();
        player.movement.StopFixedMovement();
        enemyControllers.Clear();
        App.FindAll(enemyControllers);
        enemyControllers.RemoveAll(static enemy => !enemy.hasControl);
        foreach (var enemy in enemyControllers) enemy.Pause();
    }

    void ActivateBurst()
    {
        if (bursting is not { action.isDead: false } player || !Stage.IsFightOver && player.GetController()!.ActivateSpecial()) return;
        // The last foe burned down during the flash, or something caught the brawler: the energy is for the next time.
        player.action.isSpecialAttackMode = false;
        player.energyVital.Add(player.energyVital.total);
    }

    void ResumeAllActions()
    {
        foreach (var enemy in enemyControllers)
            if (enemy.Alive() && !enemy.enemyAction.isDead) enemy.Resume();
        enemyControllers.Clear();
        if (bursting is { action.isDead: false }) bursting.EnableController();
    }
}
