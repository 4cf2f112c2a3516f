namespace Tolvane.Engine.Drawing;

/// A drawing that is baked on demand and evicted when it goes unused. Headless runs never bake.
public abstract class Artwork : Asset
{
    /// The texture that holds its pixels, -1 while there is none.
    public int Page { get; private set; } = -1;
    public bool IsReady => Page >= 0;

    /// Drawn or requested since the window last checked.
    public bool IsNeeded { get; private set; }

    /// Its pixels may go as soon as nobody needs it any more, however much room there is.
    public bool IsDone { get; private set; }

    /// Should lie baked on the disk, from where it comes at once when it is needed.
    public bool IsExpected { get; private set; }

    /// Preloads it. Drawing it requests it too.
    public void Need()
    {
        IsNeeded = true;
        IsDone = false;
    }

    public void Release() => IsDone = true;

    public void Expect() => IsExpected = true;

    /// For the window, once a frame.
    public bool TakeNeed()
    {
        var wasNeeded = IsNeeded;
        IsNeeded = false;
        return wasNeeded;
    }

    /// For the window, once a frame.
    public bool TakeExpectation()
    {
        var wasExpected = IsExpected;
        IsExpected = false;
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
