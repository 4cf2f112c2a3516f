namespace Tolvane.Enemies.Bosses;

/// The boss who is too heavy for traps to throw.
public class DazUrivadEnemyAction : EnemyAction;
