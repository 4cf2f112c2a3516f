using System.Numerics;

namespace Tolvane.Engine;

/// A picture of what is on the screen, to be written to a file.
public sealed record PictureOrder(string File, Action<bool> WhenDone);

/// The window's picture area in pixels. Without a window it still has a size, since rules ask what is in view.
public sealed class Screen
{
    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    public Vector2 Size => new(Width, Height);
    public bool IsUpright => Height > Width;

    /// False in headless runs, where nothing is drawn.
    public bool IsShown { get; set; }

    /// Borderless full screen. The window applies changes.
    public bool IsFull { get; set; }

    /// Asks the window to become taller than wide. The window clears it when it has.
    public bool ShouldTurnUpright { get; set; }

    /// Interface units at the bottom that belong to a banner. All canvases but those of the overlay layer fit in above it.
    public float BannerHeight
    {
        get;
        set
        {
            field = value;
            Resized?.Invoke();
        }
    }

    public event Action? Resized;

    PictureOrder? pictureOrder;

    /// Saves the next drawn frame. Calls back on the main thread with whether it was written; headless it never is.
    public void SavePicture(string file, Action<bool> whenDone)
    {
        if (IsShown) pictureOrder = new(file, whenDone);
        else whenDone(false);
    }

    /// Called by the window.
    public PictureOrder? TakePictureOrder()
    {
        var order = pictureOrder;
        pictureOrder = null;
        return order;
    }

    public void Resize(int width, int height)
    {
        width = Math.Max(1, width);
        height = Math.Max(1, height);
        if (width == Width && height == Height) return;
        Width = width;
        Height = height;
        Resized?.Invoke();
    }
}
