using System.Numerics;
using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Engine;
using Tolvane.Stages;
using Tolvane.Stages.Screens;
using Tolvane.Stages.View;

namespace Tolvane.Brawlers;

/// Coming and going of a brawler that changes places with another.
public partial class PlayerAction
{
    /// Longer than any entrance; taken back when it is over.
    const float UntouchableUntilTheEnd = 1000;

    const float SlideSeconds = 0.5f;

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

    /// From the edge of the view behind the other one to his place.
    protected void SlideIn(Player swapOutPlayer)
    {
        var target = swapOutPlayer.Node.WorldPosition;
        var half = CameraBoundsController.Instance is { } rig ? rig.GetCameraSize().X / 2 : 5;
        var middle = CameraBoundsController.Instance?.Node.WorldPosition.X ?? target.X;
        character.SetNewPosition(new(swapOutPlayer.isFlipped ? middle + half : middle - half, target.Y));
        animationController.TriggerSwapIn();
        StartRoutine(SlideTo(target));
    }

    /// The way ends with its time: somebody who stands in it cannot hold it up for ever.
    IEnumerator<Wait> SlideTo(Vector2 target)
    {
        var start = Node.WorldPosition;
        for (var time = 0f; time < SlideSeconds; time += PauseButton.isPaused ? 0 : Time.Delta)
        {
            Node.WorldPosition = Vector2.Lerp(start, target, time / SlideSeconds);
            yield return Wait.EndOfFrame;
        }
        Node.WorldPosition = target;
        OnSwapInEnd();
    }

    /// Takes over with a blow that nothing can stop.
    protected void StrikeOnArrival()
    {
        if (!isEntering) return;
        EndEntrance();
        if (Stage.instance is { isComplete: true }) return;
        Process(BasicAttackInstances[0]);
        DashAttack();
        SetInvulnerableTimer(actionClips.dashAttackClip?.Length ?? 0);
    }

    float EntranceLength =>
        character.Node.FindDownwards<Engine.Animation.PuppetRenderer>(includeInactive: true)?.Figure?.FindClip("swapIn")?.Length ?? 0.5f;

    public virtual void OnSwapInEnd() => EndEntrance();

    void EndEntrance()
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
        EndActionsForSwap();
        movement.EndTargetMovementDestination();
    }

    /// Sends a copy of it the way the brawler looks, striking with that attack.
    protected void ThrowCopy(SecondHandSmoke template, IAttack attack)
    {
        var copy = template.Copy(at: Node.WorldPosition);
        copy.AttackInstance = attack;
        ThrownObject.TryThrow(copy.Node, VectorToDirection2D.ToVector(GetFacingDirection()), applyPerspectiveDirection: true, character,
            character.hitBox, out _);
    }

    /// Some time after its death: another one takes over, or the fight is lost.
    public void TrySwap()
    {
        if (!isDead || PlayerCharacterContainer.instance is not { } team) return;
        if (team.GetSwappablePackageIndex() < 0) GameOverMenu.Show();
        else SwapManager.instance?.Swap(ignoreConditions: true);
    }
}
