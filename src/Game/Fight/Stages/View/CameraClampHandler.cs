using System.Numerics;
using Tolvane.Engine;
using Tolvane.Fight.Stages.Buffet;

namespace Tolvane.Fight.Stages.View;

/// <summary>Keeps the view of the camera horizontally inside the active `CameraAreaBounds`.</summary>
public sealed class CameraClampHandler(Vector2 cameraSize, float ravevAreaOffset, float largeAreaCamOffset, float smallAreaCamOffset)
{
    const float LargeArea = 12;

    bool hasWarned;

    public Vector2 CameraSize { get; set; } = cameraSize;

    public bool ClampToAreaBounds(Vector2 position, out Vector2 clampedPosition)
    {
        if (CameraAreaBounds.GetActiveAreaBounds() is not { } limits)
        {
            if (!hasWarned) App.Current.Log.Warning("Unable to clamp position. Active CameraAreaBounds not found.");
            hasWarned = true;
            clampedPosition = default;
            return false;
        }
        var box = limits.bounds.Bounds;
        var left = box.Min.X;
        var right = box.Max.X;
        var width = CameraSize.X;
        if (width <= right - left) position.X = AreaBounds.Clamp(position.X, left + width / 2, right - width / 2);
        else if (StageCameraUtility.IsLandscape)
        {
            // The view is wider than the stage, so it may show a little of the space beyond both sides.
            var margin = width * Margin();
            position.X = AreaBounds.Clamp(position.X, left + margin, right - margin);
        }
        else position.X = left + width / 2;
        clampedPosition = position;
        return true;
    }

    float Margin() =>
        RavevBuffetStage.instance != null ? ravevAreaOffset
        : App.Current.Singleton<Stage>()?.currentArea?.GetPlayerBoundingCollider is { } area && area.Bounds.Size.X > LargeArea ? largeAreaCamOffset
        : smallAreaCamOffset;
}
