namespace Tolvane.Fight.Enemies;

/// <summary>The animation controller of the manananggal's upper body. She flies, so she never switches to a running animation.</summary>
public sealed class ManananggalUpperBodyEnemyAnimationController : EnemyAnimationController
{
    public override void SetToRunning() { }
}
