using Tolvane.Combat;

namespace Tolvane.Enemies;

/// A robot that blows itself up.
public class RobotBomberAction : EnemyAction
{
    /// Who stands in its blast.
    public List<Character> collidedCharacterList { get; } = [];
}
