using System.Numerics;

namespace Tolvane.Engine.Drawing;

/// Looks straight at the world. The first active one is shown.
public sealed class Camera : Component
{
    /// Half the height of what it sees, in world units.
    public float orthographicSize = 3;

    /// Enlarges the picture without changing the size that the game reads: for short zoom animations.
    public float magnification = 1;

    /// Shows that many times more than the size says, for as long as something important happens outside it.
    public float widening = 1;
    public Color background = Color.Parse("#15103a");

    /// Half the height of what it shows when nothing is magnified.
    public float HalfHeight => orthographicSize * widening;

    public float PixelsPerUnit => magnification * App.Screen.Height / (2 * Math.Max(0.01f, HalfHeight));

    public View View
    {
        get
        {
            var place = Node.WorldPosition;
            var scale = PixelsPerUnit;
            var size = App.Screen.Size;
            var map = new Matrix3x2(scale, 0, 0, -scale, size.X / 2 - place.X * scale, size.Y / 2 + place.Y * scale);
            return new(map, size, scale, (float)(App.Time.Now % 3600));
        }
    }

    /// Pixels with y up, as fingers report them.
    public Vector2 ScreenToWorld(Vector2 point) => Node.WorldPosition + (point - App.Screen.Size / 2) / PixelsPerUnit;
    public Vector2 WorldToScreen(Vector2 place) => (place - Node.WorldPosition) * PixelsPerUnit + App.Screen.Size / 2;

    /// From 0,0 in the lower left corner to 1,1.
    public Vector2 WorldToViewport(Vector2 place) => WorldToScreen(place) / App.Screen.Size;
}
