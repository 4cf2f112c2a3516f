namespace Tolvane.Brawlers.Autoplay.Pathfinding;

/// Hands out its smallest element first. An element may become smaller while it is inside: it is not moved then,
/// but compared by its new size from there on.
public sealed class MinHeap<T>(int capacity = 16) where T : IComparable<T>
{
    T[] array = new T[capacity];

    public int Count { get; private set; }

    public void Add(T item)
    {
        if (Count == array.Length) Array.Resize(ref array, Math.Max(1, Count * 2));
        var at = Count++;
        array[at] = item;
        for (int parent; at > 0 && array[parent = (at - 1) / 2].CompareTo(item) > 0; at = parent) Swap(at, parent);
    }

    public T ExtractFirst()
    {
        var first = Peek();
        array[0] = array[--Count];
        Sink(0);
        return first;
    }

    public T Peek() => Count > 0 ? array[0] : throw new InvalidOperationException("Heap is empty");

    void Sink(int at)
    {
        while (true)
        {
            var (left, right, smallest) = (at * 2 + 1, at * 2 + 2, at);
            if (left < Count && array[left].CompareTo(array[smallest]) < 0) smallest = left;
            if (right < Count && array[right].CompareTo(array[smallest]) < 0) smallest = right;
            if (smallest == at) return;
            Swap(at, smallest);
            at = smallest;
        }
    }

    void Swap(int a, int b) => (array[a], array[b]) = (array[b], array[a]);
}
