using System.Runtime.InteropServices;

namespace Tolvane.Desktop;

/// Keeps the game small on machines that have little.
static class Memory
{
    // From malloc.h.
    const int DirectFrom = -3, MostPools = -8;

    const int LargeBlock = 1 << 18;

    /// Pictures come and go by the megabyte. Left to itself the system's allocator soon keeps their room for ever, in pieces and once
    /// for every thread; taken directly, it goes back as soon as a picture does.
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
            // Other allocators give it back by themselves.
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    static extern int SetAllocator(int what, int value);
}
