using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Stages.View;

/// The view has another size from now on.
public readonly record struct StageCameraSizeChangeEvent(ZoomLevel ZoomLevel);

/// The player chose how much of the street he wants to see.
public readonly record struct ZoomLevelUpdated;

/// How much of the street is in view, by the player's choice and the window's shape.
public static class ZoomLevelController
{
    public static readonly ZoomLevel Fallback = new(3, 6);

    public static ZoomLevel FindZoomLevel(int level)
    {
        foreach (var one in GlobalSettings.zoomLevels)
            if (one.level == level) return one;
        return Fallback;
    }

    /// A wide window has a size of its own, which the choice changes by as much as it changes the upright one.
    public static ZoomLevel GetZoomLevel()
    {
        var chosen = FindZoomLevel(DataManager.GetZoomLevel());
        if (!StageCameraUtility.IsLandscape) return chosen;
        var usual = FindZoomLevel(DataManager.USUAL_ZOOM_LEVEL);
        return chosen with { orthographicSize = GlobalSettings.GetLandScapeZoomLevel.orthographicSize * chosen.orthographicSize / usual.orthographicSize };
    }

    /// One step on or back. After the last comes the first.
    public static void Step(int by)
    {
        var count = GlobalSettings.zoomLevels.Count;
        if (count == 0) return;
        DataManager.SaveZoomLevel((DataManager.GetZoomLevel() - 1 + by + count) % count + 1);
        App.Current.Messages.Publish(new ZoomLevelUpdated());
    }
}
