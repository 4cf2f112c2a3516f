namespace Tolvane.Core.Helpers;

/// A handler that knows the one after it. Setting a next one appends it at the end of the chain, and answers the head,
/// so that a chain reads in the order in which it works.
public abstract class ChainLink<T> where T : class
{
    protected T? Next { get; private set; }

    public T SetNext(T? next)
    {
        if (Next == null) Next = next;
        else (Next as ChainLink<T>)!.SetNext(next);
        return (this as T)!;
    }

    /// One chain from several handlers; those that are missing are left out.
    public static T? Chain(IEnumerable<T?> handlers)
    {
        T? head = null;
        foreach (var handler in handlers)
        {
            if (handler == null) continue;
            if (head == null) head = handler;
            else (head as ChainLink<T>)!.SetNext(handler);
        }
        return head;
    }
}
