using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Stages.Screens;

namespace Tolvane.Combat;

/// Moves a fighter's body up or down along a curve, for other reasons than a blow.
public sealed class VerticalPositionController : Component
{
    public SceneNode _knockUpTransform = null!;

    BezierCurve? activeCurve;
    Action? onEndReached;
    bool isActive;

    /// Whoever leaves the field on the way has arrived, and those who wait for that must not wait for ever.
    protected override void OnDisable()
    {
        if (!isActive || IsUnloading || IsDestroyed) return;
        SetVerticalPosition(Vector2.Zero);
        End();
    }

    public void StartMoveToCurve(BezierCurve curveToFollow, Action? onEndReached)
    {
        if (!IsActiveAndEnabled || !curveToFollow.HasPoints) return;
        EndMove();
        activeCurve = curveToFollow.Clone();
        this.onEndReached = onEndReached;
        isActive = true;
        SetCurveStartPoint(new(0, GetDistanceFromFloor()));
        StartRoutine(IEBeginMove());
    }

    IEnumerator<Wait> IEBeginMove()
    {
        var time = 0f;
        while (isActive && time < activeCurve!.knockUpDuration)
        {
            yield return Wait.EndOfFrame;
            if (PauseButton.isPaused) continue;
            time += Time.Delta;
            SetVerticalPosition(activeCurve.GetPosition(time / activeCurve.knockUpDuration));
        }
        End();
    }

    void End()
    {
        isActive = false;
        onEndReached?.Invoke();
    }

    /// Leaves the body where it is and tells nobody.
    public void EndMove()
    {
        isActive = false;
        StopRoutines(IEBeginMove);
    }

    public void SetCurveStartPoint(Vector2 point) => activeCurve!.data!.points[0] = point;
    public void SetVerticalPosition(Vector2 point) => _knockUpTransform.Position = new(0, point.Y);
    public float GetDistanceFromFloor() => _knockUpTransform.Position.Y;
    public Vector2 GetRootPosition() => _knockUpTransform.WorldPosition;
}
