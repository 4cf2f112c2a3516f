namespace Tolvane.Fight.Brawlers.Autoplay.Pathfinding;

/// <summary>One step of a path. During the search, `next` is the previous step. In a finished path, `next` is the following step.</summary>
public sealed class BreadCrumb(Point position) : IComparable<BreadCrumb>
{
    public readonly Point position = position;
    public BreadCrumb? next;
    public int cost = int.MaxValue;
    public bool onOpenList, onClosedList;

    public int CompareTo(BreadCrumb? other) => cost.CompareTo(other!.cost);
}
