using System.Runtime.InteropServices;

namespace Tolvane.Desktop;

/// Tunes the native allocator to keep the process small.
static class Memory
{
    // From malloc.h.
    const int DirectFrom = -3, MostPools = -8;

    const int LargeBlock = 1 << 18;

    /// glibc's malloc soon keeps freed megabyte blocks in per-thread arenas for good. With a fixed mmap threshold, bitmaps
    /// are mapped directly and return to the system when they are freed.
    public static void GiveBackLargeBlocks()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetAllocator(DirectFrom, LargeBlock);
            SetAllocator(MostPools, 2);
        }
        catch (EntryPointNotFoundException)
        {
            // Not glibc: nothing to tune.
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    static extern int SetAllocator(int what, int value);
}
