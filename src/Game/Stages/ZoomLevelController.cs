using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Persistence;

namespace Tolvane.Stages;

/// The view has another size from now on.
public readonly record struct StageCameraSizeChangeEvent(ZoomLevel ZoomLevel);

/// Gives the camera the size that the player chose.
public sealed class ZoomLevelController : Component
{
    public static readonly ZoomLevel Fallback = new(3, 6);

    Camera cam = null!;

    public static ZoomLevel FindZoomLevel(int level)
    {
        foreach (var one in GlobalSettings.zoomLevels)
            if (one.level == level) return one;
        return Fallback;
    }

    public static ZoomLevel GetZoomLevel() => FindZoomLevel(DataManager.GetZoomLevel());

    protected override void Awake()
    {
        cam = Get<Camera>();
        cam.orthographicSize = GetZoomLevel().orthographicSize;
    }

    protected override void Start() => Publish(new StageCameraSizeChangeEvent(GetZoomLevel()));

    public void UpdateZoomLevel(int level)
    {
        var zoom = FindZoomLevel(level);
        cam.orthographicSize = zoom.orthographicSize;
        Publish(new StageCameraSizeChangeEvent(zoom));
    }
}
