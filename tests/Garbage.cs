namespace Tolvane.Tests;

/// <summary>Measures how much memory code allocates, which the garbage collector must free later.</summary>
static class Garbage
{
    const int Rounds = 3;

    /// <summary>
    /// Returns the bytes that the work allocates. The lowest of several rounds counts, because the runtime itself sometimes allocates memory, too.
    /// </summary>
    public static long CountBytes(Action work)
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
