namespace Tolvane.Engine.Interface;

/// Keeps its element clear of notches and rounded corners. Belongs on a child that fills the canvas.
public sealed class SafeArea : Component
{
    protected internal override void Awake()
    {
        App.Screen.Resized += Fit;
        Fit();
    }

    protected internal override void OnDestroy() => App.Screen.Resized -= Fit;

    void Fit()
    {
        if (Node.Rect is not { } rect) return;
        var margins = App.Interface.ScreenMargins;
        var screen = App.Screen.Size;
        rect.AnchorMin = new(margins.Left / screen.X, margins.Bottom / screen.Y);
        rect.AnchorMax = new(1 - margins.Right / screen.X, 1 - margins.Top / screen.Y);
        rect.SizeDelta = default;
        rect.AnchoredPosition = default;
    }
}

/// In pixels, from each edge of the screen.
public readonly record struct Margins(float Left, float Top, float Right, float Bottom);
