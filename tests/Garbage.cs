namespace Tolvane.Tests;

/// What the game leaves for the collector.
static class Garbage
{
    const int Rounds = 3;

    /// In bytes, of the cleanest round. The runtime enlarges tables of its own now and then, on whichever thread comes by;
    /// what our code leaves behind is there in every round.
    public static long Of(Action work)
    {
        var least = long.MaxValue;
        for (var round = 0; round < Rounds && least > 0; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
