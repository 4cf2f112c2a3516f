namespace Tolvane.Brawlers.Autoplay.Pathfinding;

/// One step of a way. While searching, next leads back to where it came from; in a found way, on to the goal.
public sealed class BreadCrumb(Point position) : IComparable<BreadCrumb>
{
    public readonly Point position = position;
    public BreadCrumb? next;
    public int cost = int.MaxValue;
    public bool onOpenList, onClosedList;

    public int CompareTo(BreadCrumb? other) => cost.CompareTo(other!.cost);
}
