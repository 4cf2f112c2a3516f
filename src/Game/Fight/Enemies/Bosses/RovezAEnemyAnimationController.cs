namespace Tolvane.Fight.Enemies.Bosses;

public sealed class RovezAEnemyAnimationController : EnemyAnimationController
{
    /// <summary>The indexes of the attack steps whose clips are uppercuts.</summary>
    public List<int> mudUpperCutAttackIndexes = [];

    RovezAEnemyAction boss => (RovezAEnemyAction)characterAction;

    public void TriggerMudUpperCut() => TriggerStep(App.Dice.Pick(mudUpperCutAttackIndexes));
    public void Trigger3rdAttack() => TriggerStep(RovezAEnemyAction.DashStep);

    void TriggerStep(int step)
    {
        animator.Set("attack counter", step);
        animator.Trigger("attack");
    }

    // Animation events

    public void TriggerJumpToCenter()
    {
        if (boss.isDoingBurst) ((RovezAEnemyMovement)characterMovement).JumpToCenter();
    }

    public void ShowTantrumArmsIndicators() => boss.StartTantrumIndicators();
    public void ShowTantrumArms() => boss.StartTantrumHands();
    public void MudUpperCutSignal() => boss.MudUpperCutSignal();
    public void MudUpperCut() => boss.MudUpperCut();
    public void LongArmReady() => boss.ExpandLongArm();
    public void TriggerEndDash() => characterMovement.EndDash();
}
