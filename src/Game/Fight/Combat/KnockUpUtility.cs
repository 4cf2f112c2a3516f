using Tolvane.Engine;
using Tolvane.Fight.Brawlers;

namespace Tolvane.Fight.Combat;

/// <summary>The curve along which a move throws its targets. A move without this data only throws targets that are already in the air.</summary>
public sealed class KnockUpData : Asset
{
    public BezierCurve curve = new();
}

public static class KnockUpUtility
{
    /// <summary>
    /// Returns the curve along which the hit throws the target, or null if the hit does not throw it. A target on the floor follows the curve of the
    /// move. A target in the air follows a curve of the attacker: `knockUpFinisherCurve` if the move has its own curve, otherwise
    /// `knockUpSustainCurve`.
    /// </summary>
    public static BezierCurve? GetKnockUpEffect(Player attacker, Character target, AttackHitValues attackHitValues)
    {
        if (!target.movement.isAirborne) return attackHitValues.knockUp?.curve;
        var action = (PlayerAction)attacker.action;
        return attackHitValues.knockUp != null ? action.knockUpFinisherCurve : action.knockUpSustainCurve;
    }
}
