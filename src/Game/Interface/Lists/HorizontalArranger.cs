namespace Tolvane.Interface;

/// <summary>Places all items in one row.</summary>
public sealed class HorizontalArranger(float horizontalSpacing, float rescale = 1) : ACellArranger(new(horizontalSpacing, 0), rescale)
{
    protected override int GetColumnCount(int itemCount) => itemCount;
}
