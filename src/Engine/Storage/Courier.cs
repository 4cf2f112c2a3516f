namespace Tolvane.Engine.Storage;

/// Takes changes to the disk on another thread, one bundle at a time; what comes up meanwhile goes with the next.
internal sealed class Courier(Action<Changes> write)
{
    const int RetryAfter = 2000;

    Changes? underWay;
    Task? journey;
    long retryAt;

    public Changes Changes { get; private set; } = new();

    /// The newest value under that name that has not reached the disk yet.
    public bool TryFind(string name, out object? value) =>
        Changes.Values.TryGetValue(name, out value) || underWay != null && underWay.Values.TryGetValue(name, out value);

    /// Sends off what there is, unless the last bundle is still on its way, and answers why that one failed, if it did.
    public Exception? Send()
    {
        if (journey is { IsCompleted: false }) return null;
        var fault = journey?.Exception?.InnerException;
        if (fault != null)
        {
            Changes.AddEarlier(underWay!);
            retryAt = Environment.TickCount64 + RetryAfter;
        }
        (journey, underWay) = (null, null);
        if (Changes.IsEmpty || Environment.TickCount64 < retryAt) return fault;
        var changes = underWay = Changes;
        Changes = new();
        journey = Task.Run(() => write(changes));
        return fault;
    }

    /// Waits until everything is on the disk, or has failed to get there.
    public Exception? Flush()
    {
        retryAt = 0;
        Exception? fault = null;
        // Once for what is under way, once for what came up since.
        for (var round = 0; round < 2; round++)
        {
            fault = Send() ?? fault;
            if (journey != null) Task.WaitAny(journey);
        }
        return Send() ?? fault;
    }
}
