namespace Tolvane.Menus.Widgets;

/// Rows of a fixed number of columns.
public sealed class GridArranger(int columnCount, float horizontalSpacing, float verticalSpacing, float rescale = 1)
    : ACellArranger(new(horizontalSpacing, verticalSpacing), rescale)
{
    protected override int GetColumnCount(int itemCount) => columnCount;
}
