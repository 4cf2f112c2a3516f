using Tolvane.Core.Helpers;

namespace Tolvane.Content.Fighters;

/// Ways through the air, for whoever is thrown.
static class Flight
{
    /// The body rises half as high as said, since the curve only leans towards its middle point. Slides backwards.
    public static BezierCurve Curve(float height, float seconds, float pause, float slide) => new()
    {
        data = new() { points = [new(0, 0), new(0, height), new(0, 0)] },
        knockUpDuration = seconds,
        pauseDuration = pause,
        movementData = new() { speed = slide, isTowardFacingDirection = false },
    };
}
