using System.Numerics;

namespace Tolvane.Engine;

/// The window's picture area in pixels. Without a window it still has a size, since rules ask what is in view.
public sealed class Screen
{
    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    public Vector2 Size => new(Width, Height);
    public bool IsUpright => Height > Width;

    /// Whether anybody looks: without a window nothing is drawn.
    public bool IsShown { get; set; }

    /// Without a frame, over all of the display. The window follows.
    public bool IsFull { get; set; }

    public event Action? Resized;

    public void Resize(int width, int height)
    {
        width = Math.Max(1, width);
        height = Math.Max(1, height);
        if (width == Width && height == Height) return;
        (Width, Height) = (width, height);
        Resized?.Invoke();
    }
}
