namespace Tolvane.Interface;

/// <summary>Places the items in rows with a fixed number of columns.</summary>
public sealed class GridArranger(int columnCount, float horizontalSpacing, float verticalSpacing, float rescale = 1)
    : ACellArranger(new(horizontalSpacing, verticalSpacing), rescale)
{
    protected override int GetColumnCount(int itemCount) => columnCount;
}
