using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Stages.View;

/// The battle's camera, for those who ask what is in view.
public sealed class StageCamera : Component
{
    public Camera _camera = null!;

    public static StageCamera? Instance => App.Current.Single<StageCamera>();
    public Camera Camera => _camera;

    protected override void Awake()
    {
        if (Instance == null) BecomeSingle<StageCamera>();
    }

    public Vector2 HalfSize => new(_camera.orthographicSize * App.Screen.Width / App.Screen.Height, _camera.orthographicSize);
    public (Vector2 Min, Vector2 Max) Bounds => (_camera.Node.WorldPosition - HalfSize, _camera.Node.WorldPosition + HalfSize);
}

public static class StageCameraUtility
{
    /// Whether the stage is framed for a wide screen. A window that is taller than wide is a phone held upright.
    public static bool IsLandscape => !App.Current.Screen.IsUpright;

    static StageCamera Camera => StageCamera.Instance ?? throw new InvalidOperationException("the scene has no stage camera");

    public static (Vector2 Min, Vector2 Max) GetBounds() => Camera.Bounds;
    public static float GetDistance(Vector2 worldPos) => Vector2.Distance(Camera.Camera.Node.WorldPosition, worldPos);

    public static Vector2 GetViewPortPoint(Vector2 worldPosition, bool clampToViewPort)
    {
        var point = Camera.Camera.WorldToViewport(worldPosition);
        return clampToViewPort ? Vector2.Clamp(point, Vector2.Zero, Vector2.One) : point;
    }

    public static Vector2 ViewportPointToCanvasPosition(Vector2 viewportPoint, Vector2 canvasSize) => viewportPoint * canvasSize;
    public static Vector2 Clamp(Vector2 orig, Vector2 min, Vector2 max) => Vector2.Clamp(orig, min, max);
}
