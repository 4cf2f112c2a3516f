using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;

namespace Tolvane.Stages.View;

/// Flies along a curve over points of the screen: energy from the fight into its meter.
public sealed class ScreenPositionEffector : Component
{
    const float Near = 0.02f;

    /// Several ways, of which each flight takes one.
    public SceneNode[][] pointsArray = [];
    public BezierCurve curve = BezierCurve.Default2Points();
    public bool autoStart = true;
    public float transitionDuration = 1;

    /// Quick at first, then easing into its end.
    public bool isLerp = true;
    public float lerpSpeed = 0.1f;
    public float destroyDelayOnReach = -1;

    protected override void Start()
    {
        if (autoStart) StartMove();
    }

    public void StartMove() => StartRoutine(MoveEffect());

    IEnumerator<Wait> MoveEffect()
    {
        if (pointsArray.Length == 0) yield break;
        var way = curve.Clone();
        way.data = new() { points = [.. App.Dice.Pick(pointsArray).Select(ToWorld)] };
        var (elapsed, along) = (0f, 0f);
        while (elapsed < transitionDuration)
        {
            along = isLerp ? along + (transitionDuration - along) * Math.Clamp(lerpSpeed, 0, 1) : elapsed;
            if (transitionDuration - along < Near) along = transitionDuration;
            Node.WorldPosition = way.GetPosition(along / transitionDuration);
            elapsed = MathF.Min(elapsed + Time.Delta, transitionDuration);
            yield return Wait.EndOfFrame;
        }
        Node.WorldPosition = way.GetPosition(1);
        Call(DestroyEffector, destroyDelayOnReach);
    }

    public void DestroyEffector() => Node.Destroy();

    /// Elements of the interface stand in pixels.
    Vector2 ToWorld(SceneNode point) =>
        point.Rect == null || App.SceneDrawer.Camera is not { } camera ? point.WorldPosition : camera.ScreenToWorld(point.WorldPosition);
}
