namespace Tolvane.Engine.Drawing;

/// A drawing that is baked on demand and evicted when it goes unused. Headless runs never bake.
public abstract class Artwork : Asset
{
    /// Since the window last checked.
    bool isNeeded, isExpected;

    /// The texture that holds its pixels, -1 while there is none.
    public int Page { get; private set; } = -1;
    public bool IsReady => Page >= 0;

    /// Its pixels may go as soon as nobody needs it any more, however much room there is.
    public bool IsDone { get; private set; }

    /// Preloads it. Drawing it requests it too.
    public void Need()
    {
        isNeeded = true;
        IsDone = false;
    }

    /// For what is drawn: it stays as long as it is seen, also after its release.
    public void Use() => isNeeded = true;

    public void Release() => IsDone = !IsKept;

    /// Has it baked onto the disk, from where it comes at once when it is needed.
    public void Expect() => isExpected = true;

    /// For the window, once a frame.
    public bool TakeNeed()
    {
        var wasNeeded = isNeeded;
        isNeeded = false;
        return wasNeeded;
    }

    /// For the window, once a frame.
    public bool TakeExpectation()
    {
        var wasExpected = isExpected;
        isExpected = false;
        return wasExpected;
    }

    /// For the window: the stamps come in the order that the artwork's drawing sets.
    public void Place(int page, Stamp[] stamps)
    {
        TakeStamps(page, stamps);
        Page = page;
    }

    /// Never evicted once it is baked.
    public virtual bool IsKept => false;

    public virtual void Withdraw() => Page = -1;

    protected abstract void TakeStamps(int page, Stamp[] stamps);
}
