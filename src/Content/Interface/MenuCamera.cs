using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Backdrops;
using Tolvane.Engine.Drawing;

namespace Tolvane.Content.Interface;

/// The camera of a backdrop behind a menu. In every window the backdrop keeps the scale of the canvas, so both stay together.
public sealed class MenuCamera : Component
{
    /// Canvas units to a unit of the world.
    const float WorldUnit = 120;

    public Vector2 wide = Backdrop.FirstView, upright = Backdrop.FirstView;

    /// Above 1 it comes closer in an upright window.
    public float uprightZoom = 1;

    protected override void Awake()
    {
        App.Screen.Resized += Aim;
        Aim();
    }

    protected override void OnDestroy() => App.Screen.Resized -= Aim;

    void Aim()
    {
        var isUpright = App.Screen.IsUpright;
        Node.Position = isUpright ? upright : wide;
        Get<Camera>().orthographicSize = App.Screen.Height / App.Interface.PixelScale / WorldUnit / 2 / (isUpright ? uprightZoom : 1);
    }
}
