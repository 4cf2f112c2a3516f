using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Stages.View;

namespace Tolvane.Content.Stages;

/// The offset from the camera rig to the view's centre: up, so the floor fills the lower third, and to the right, so
/// fights happen clear of the battle buttons. An upright view is so narrow that it also leans the way the brawler faces.
sealed class StageView : Component
{
    /// As shares of the view's half height.
    const float WideLift = 0.77f, UprightLift = 0.2f;

    /// In world units, and the share of the remaining way that it covers in a second.
    const float UprightLean = 0.9f, LeanSpeed = 1.6f;

    /// The share of the lead by view width, in world units: in a narrow view all of it would hide what comes from the left.
    static readonly ShapeCurve LeadShare = new((7, 0), (10.6f, 1));

    public GameFlairController flairs = null!;
    public float lead;

    /// Ends on the plain size of the new orientation.
    readonly GameFlairValues landscapeZoomFlair = new() { flairType = GameFlairValues.Type.ZOOM, zoomValues = new() { intensity = 0 } };
    bool isLandscape;
    Vector2 offset;
    float lean;

    protected override void Awake()
    {
        isLandscape = StageCameraUtility.IsLandscape;
        Frame(ZoomLevelController.GetZoomLevel());
        App.Screen.Resized += OnResized;
        Subscribe<StageCameraSizeChangeEvent>(change => Frame(change.ZoomLevel));
    }

    protected override void OnDestroy() => App.Screen.Resized -= OnResized;

    protected override void Update()
    {
        var facing = PlayerCharacterContainer.currentPlayer is { } player && !isLandscape ? (player.isFlipped ? -1 : 1) : 0;
        lean += (facing * UprightLean - lean) * MathF.Min(1, LeanSpeed * Time.Delta);
        Node.Position = offset + new Vector2(lean, 0);
    }

    void OnResized()
    {
        if (isLandscape == StageCameraUtility.IsLandscape) return;
        isLandscape = !isLandscape;
        flairs.ToggleLandscapeZoom(isLandscape, landscapeZoomFlair);
    }

    void Frame(ZoomLevel zoom)
    {
        var width = 2 * zoom.orthographicSize * App.Screen.Width / App.Screen.Height;
        offset = new(lead * LeadShare.Evaluate(width), zoom.orthographicSize * (isLandscape ? WideLift : UprightLift));
        Node.Position = offset;
    }
}
