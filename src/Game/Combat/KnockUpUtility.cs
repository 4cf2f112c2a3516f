using Tolvane.Brawlers;
using Tolvane.Core.Helpers;
using Tolvane.Engine;

namespace Tolvane.Combat;

/// <summary>A move's knock-up curve. A move without one only throws targets that are already in the air.</summary>
public sealed class KnockUpData : Asset
{
    public BezierCurve curve = new();
}

public static class KnockUpUtility
{
    /// <summary>
    /// Returns the curve along which the hit throws the target, or null if it does not throw it. For a target that is already in the air, this is the
    /// attacker's `knockUpSustainCurve`, or `knockUpFinisherCurve` if the move has a knock-up of its own.
    /// </summary>
    public static BezierCurve? GetKnockUpEffect(Player attacker, Character target, AttackHitValues attackHitValues)
    {
        if (!target.movement.isAirborne) return attackHitValues.knockUp?.curve;
        var action = (PlayerAction)attacker.action;
        return attackHitValues.knockUp != null ? action.knockUpFinisherCurve : action.knockUpSustainCurve;
    }
}
