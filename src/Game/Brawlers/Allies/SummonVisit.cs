using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Brawlers.Allies;

/// An ally's stay. It arrives with its special clip, and leaves with its death clip when its time is up, its summoner is out of play,
/// or the fight is over.
public sealed class SummonVisit : Component
{
    public SummonAction action = null!;
    public float arrivalSeconds, timeToLive = 12;

    bool IsWanted => timeToLive > 0 && !BaseStage.IsFightOver
        && action.summonerCharacter is { action.isDead: false } summoner && summoner == PlayerCharacterContainer.currentPlayer;

    protected override void Start()
    {
        action.DamagePipeline.Process(action.AttackInstance);
        action.SetAttackTimer(arrivalSeconds);
        action.animationController.TriggerSpecialAttack();
    }

    protected override void Update()
    {
        if (BattlePause.IsOn || action.isDead) return;
        timeToLive -= Time.Delta;
        if (IsWanted) return;
        action.isDead = true;
        action.controller.hasControl = false;
        action.controller.Stop();
        action.animationController.TriggerDeath();
    }

    /// Its section was left.
    protected override void OnDisable()
    {
        if (!IsUnloading && !IsDestroyed) Node.Destroy();
    }
}
