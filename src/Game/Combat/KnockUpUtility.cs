using Tolvane.Brawlers;
using Tolvane.Core.Helpers;
using Tolvane.Engine;

namespace Tolvane.Combat;

/// How a move throws its target up; moves without one only knock up who already flies.
public sealed class KnockUpData : Asset
{
    public BezierCurve curve = new();
}

public static class KnockUpUtility
{
    /// A target in the air is kept there, and a throwing move finishes it.
    public static BezierCurve? GetKnockUpEffect(Player attacker, Character target, AttackHitValues attackHitValues)
    {
        if (!target.movement.isAirborne) return attackHitValues.knockUp?.curve;
        var action = (PlayerAction)attacker.action;
        return attackHitValues.knockUp != null ? action.knockUpFinisherCurve : action.knockUpSustainCurve;
    }
}
