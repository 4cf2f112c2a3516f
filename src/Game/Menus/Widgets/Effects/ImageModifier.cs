using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus.Widgets;

/// Tints a graphic by whether it is selected.
public sealed class ImageModifier : Component
{
    public Graphic image = null!;
    public Color selectedColor;
    public Color deselectedColor;

    public void SetSelected(bool isSelected) => image.color = isSelected ? selectedColor : deselectedColor;
}
