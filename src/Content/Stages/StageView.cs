using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Stages.View;

namespace Tolvane.Content.Stages;

/// The fixed offset from the camera rig to the view's centre: up, so the floor fills the lower third, and to the right, so
/// fights happen clear of the battle buttons.
sealed class StageView : Component
{
    /// As shares of the view's half height.
    const float WideLift = 0.77f, UprightLift = 0.2f;

    /// The share of the lead by view width, in world units: in a narrow view all of it would hide what comes from the left.
    static readonly ShapeCurve LeadShare = new((7, 0), (10.6f, 1));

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

    void Frame(ZoomLevel zoom)
    {
        var width = 2 * zoom.orthographicSize * App.Screen.Width / App.Screen.Height;
        Node.Position = new(lead * LeadShare.Evaluate(width), zoom.orthographicSize * (isLandscape ? WideLift : UprightLift));
    }
}
