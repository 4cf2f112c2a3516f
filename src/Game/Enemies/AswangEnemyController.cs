namespace Tolvane.Enemies;

/// Has nothing else in mind while she flies or clings to somebody.
public sealed class AswangEnemyController : EnemyController
{
    public bool PauseDecision { get; set; }
    public ControllerState enemyState => enemy.state;
    public float dTimer => decisionTimer;

    public override void Decide()
    {
        if (PauseDecision) enemy.state = ControllerState.ENGAGED;
        else base.Decide();
    }
}
