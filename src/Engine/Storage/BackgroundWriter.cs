namespace Tolvane.Engine.Storage;

/// Takes changes to the disk on another thread, one bundle at a time; what comes up meanwhile goes with the next.
internal sealed class BackgroundWriter(Action<Changes> write)
{
    const int RetryAfter = 2000;

    Changes? underWay;
    Task? journey;
    long retryAt;

    public Changes Changes { get; private set; } = new();

    /// The last bundle came back, and has not reached the disk since.
    public bool IsFailing { get; private set; }

    /// Sends off what there is, unless the last bundle is still on its way, and answers why that one failed, if it did.
    public Exception? Send()
    {
        if (journey is { IsCompleted: false }) return null;
        var fault = Arrive();
        if (Changes.IsEmpty || Environment.TickCount64 < retryAt) return fault;
        journey = Task.Run(PickUp());
        return fault;
    }

    /// Returns when everything is on the disk, or has failed to get there.
    public Exception? Flush()
    {
        if (journey != null) Task.WaitAny(journey);
        var fault = Arrive();
        if (Changes.IsEmpty) return fault;
        journey = new(PickUp());
        // On this thread: at the end of the game nobody should wait for a free one.
        journey.RunSynchronously();
        return Arrive();
    }

    /// Apart from those who call it every frame: what the journey takes along would be allocated there even if none begins.
    Action PickUp()
    {
        var changes = underWay = Changes;
        Changes = new();
        return () => write(changes);
    }

    Exception? Arrive()
    {
        if (journey == null) return null;
        var fault = journey.Exception?.InnerException;
        IsFailing = fault != null;
        if (fault != null)
        {
            Changes.AddEarlier(underWay!);
            retryAt = Environment.TickCount64 + RetryAfter;
        }
        (journey, underWay) = (null, null);
        return fault;
    }
}
