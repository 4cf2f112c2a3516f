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

    public Vector2 upright = Backdrop.FirstView;

    protected override void Awake()
    {
        App.Screen.Resized += Aim;
        Aim();
    }

    protected override void OnDestroy() => App.Screen.Resized -= Aim;

    void Aim()
    {
        Node.Position = App.Screen.IsUpright ? upright : Backdrop.FirstView;
        Get<Camera>().orthographicSize = App.Screen.Height / App.Interface.PixelScale / WorldUnit / 2;
    }
}
