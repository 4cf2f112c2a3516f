using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Stages.View;

namespace Tolvane.Content.Stages;

/// Frames the fight for the window's shape: close in a wide one, from farther off in an upright one, where the floor lies above
/// the thumbs.
sealed class StageView : Component
{
    /// How far the view's middle lies above the fighters' feet, as a share of its half height.
    const float WideLift = 0.77f, UprightLift = 0.2f;

    public Camera camera = null!;

    protected override void Awake()
    {
        Frame();
        App.Screen.Resized += Frame;
        Subscribe<ZoomLevelUpdated>(_ => Frame());
    }

    protected override void OnDestroy() => App.Screen.Resized -= Frame;

    void Frame()
    {
        var zoom = ZoomLevelController.GetZoomLevel();
        camera.orthographicSize = zoom.orthographicSize;
        Node.Position = new(0, zoom.orthographicSize * (App.Screen.IsUpright ? UprightLift : WideLift));
        Publish(new StageCameraSizeChangeEvent(zoom));
    }
}
