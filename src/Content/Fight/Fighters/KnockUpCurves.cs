using Tolvane.Fight.Combat;

namespace Tolvane.Content.Fight.Fighters;

/// <summary>Builds the curves along which fighters fly when a hit throws them into the air.</summary>
static class KnockUpCurves
{
    /// <summary>
    /// Builds a curve. `height` is the height of its middle control point, so the body rises to half of it. `slide` is the speed backwards.
    /// </summary>
    public static BezierCurve Curve(float height, float seconds, float pause, float slide) => new()
    {
        data = new() { points = [new(0, 0), new(0, height), new(0, 0)] },
        knockUpDuration = seconds,
        pauseDuration = pause,
        movementData = new() { speed = slide, isTowardFacingDirection = false },
    };

    /// <summary>Builds the flight after the last hit of a combo: the body shoots away and slows down over some 2.6 units.</summary>
    public static BezierCurve Smash()
    {
        var curve = Curve(2.1f, 0.7f, 0.08f, 6.8f);
        curve.movementData!.acceleration = -8.6f;
        return curve;
    }
}
