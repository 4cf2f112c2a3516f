using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus.Widgets;

/// Sizes its element, on request, like a canvas that is scaled to the screen.
public sealed class DynamicRectSize : Component
{
    /// Gives the reference resolution.
    public Canvas scaler = null!;

    /// 0 matches the screen's width, 1 its height.
    public float matchWidthOrHeight;

    public Vector2 GetCurrentScreenAspectRation() => new(1, App.Screen.Size.Y / App.Screen.Size.X);

    public void Awe()
    {
        var tallness = GetCurrentScreenAspectRation().Y;
        var size =
            scaler.reference * new Vector2(float.Lerp(1, 1 / tallness, matchWidthOrHeight), float.Lerp(tallness, 1, matchWidthOrHeight));
        App.Log.Info($"Canvas Size {size.X} x {size.Y}");
        Node.Rect!.Size = size;
    }

    // Not used by the game itself

    public Vector2 GetScreenResolution() => App.Screen.Size;
}
