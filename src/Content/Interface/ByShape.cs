using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// Gives an element another place in an upright window.
public sealed class ByShape : Component
{
    public UiRect wide = new(), upright = new();

    /// The size of the element's own text, if it differs.
    public float wideText, uprightText;

    protected override void Awake()
    {
        Arrange();
        App.Screen.Resized += Arrange;
    }

    protected override void OnDestroy() => App.Screen.Resized -= Arrange;

    void Arrange()
    {
        var (place, size) = App.Screen.IsUpright ? (upright, uprightText) : (wide, wideText);
        var rect = Node.Rect!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (place.AnchorMin, place.AnchorMax, place.Pivot);
        (rect.SizeDelta, rect.AnchoredPosition) = (place.SizeDelta, place.AnchoredPosition);
        if (size > 0) Get<Text>().Size = size;
    }
}
