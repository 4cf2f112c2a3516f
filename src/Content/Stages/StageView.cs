using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Stages.View;

namespace Tolvane.Content.Stages;

/// The fixed offset from the camera rig to the view's centre: up, so the floor fills the lower third, and to the right, so
/// fights happen clear of the battle buttons.
sealed class StageView : Component
{
    /// As shares of the view's half height.
    const float WideLift = 0.77f, UprightLift = 0.2f;

    /// An upright view is too narrow for the whole lead.
    const float UprightLeadShare = 0.3f;

    public GameFlairController flairs = null!;
    public float lead;

    /// Ends on the plain size of the new orientation.
    readonly GameFlairValues landscapeZoomFlair = new() { flairType = GameFlairValues.Type.ZOOM, zoomValues = new() { intensity = 0 } };
    bool isLandscape;

    protected override void Awake()
    {
        isLandscape = StageCameraUtility.IsLandscape;
        Frame(ZoomLevelController.GetZoomLevel());
        App.Screen.Resized += OnResized;
        Subscribe<StageCameraSizeChangeEvent>(change => Frame(change.ZoomLevel));
    }

    protected override void OnDestroy() => App.Screen.Resized -= OnResized;

    void OnResized()
    {
        if (isLandscape == StageCameraUtility.IsLandscape) return;
        isLandscape = !isLandscape;
        flairs.ToggleLandscapeZoom(isLandscape, landscapeZoomFlair);
    }

    void Frame(ZoomLevel zoom) => Node.Position = isLandscape
        ? new(lead, zoom.orthographicSize * WideLift)
        : new(lead * UprightLeadShare, zoom.orthographicSize * UprightLift);
}
