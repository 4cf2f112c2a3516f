using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Brawlers;

/// Coming and going of a brawler that changes places with another.
public partial class PlayerAction
{
    /// Longer than any entrance; taken back when it is over.
    const float UntouchableUntilTheEnd = 1000;

    bool isEntering;

    public bool CanSwap() => !isAttacking && !isDown;

    public virtual void SwapIn(Player swapOutPlayer)
    {
        if (isDead) return;
        Leave();
        isEntering = true;
        player.GetController()?.ResetTouchRecords();
        character.Flip(swapOutPlayer.isFlipped);
        BeginEntrance(swapOutPlayer);
    }

    /// Drops in where the other one stood. The clip's end ends it, or its length if the clip does not say so.
    protected virtual void BeginEntrance(Player swapOutPlayer)
    {
        character.SetNewPosition(swapOutPlayer.Node.WorldPosition);
        animationController.TriggerSwapIn();
        Cancel(OnSwapInEnd);
        Call(OnSwapInEnd, EntranceLength);
    }

    float EntranceLength => character.Node.FindDownwards<Engine.Animation.PuppetRenderer>(includeInactive: true)?.Figure?.FindClip("swapIn")?.Length ?? 0.5f;

    public virtual void OnSwapInEnd()
    {
        if (!isEntering) return;
        isEntering = false;
        Cancel(OnSwapInEnd);
        SwapManager.instance?.EndSwapIn(player);
    }

    public virtual void SwapOut(Player swapInPlayer)
    {
        if (isDead) return;
        Leave();
        animationController.TriggerSwapOut();
    }

    public virtual void OnSwapOutEnd() => SwapManager.instance?.EndSwapOut(player);

    void Leave()
    {
        SetSwapConditions();
        SetInvulnerableTimer(UntouchableUntilTheEnd);
        player.DisableController();
        character.SetBounded(false);
    }

    public void SetSwapConditions()
    {
        if (isDead) return;
        movement.EndDash();
        EndCharge();
        EndGrab();
        DropItem();
        downTimer = 0;
        movement.StopContinuousMovement();
        movement.EndTargetMovementDestination();
    }

    /// Some time after its death: another one takes over, or the fight is lost.
    public void TrySwap()
    {
        if (!isDead || PlayerCharacterContainer.instance is not { } team) return;
        if (team.GetSwappablePackageIndex() < 0) GameOverMenu.Show();
        else SwapManager.instance?.Swap(ignoreConditions: true);
    }
}
