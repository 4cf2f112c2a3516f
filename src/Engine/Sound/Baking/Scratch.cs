using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tolvane.Engine.Sound.Baking;

/// A silent buffer outside the managed heap. A song has thousands of notes: in arrays they would stay until some later collection,
/// in a pool for good.
readonly ref struct Scratch
{
    readonly IntPtr memory;

    public Scratch(int length)
    {
        memory = Marshal.AllocHGlobal(length * sizeof(float));
        Sound = MemoryMarshal.CreateSpan(ref Unsafe.AddByteOffset(ref Unsafe.NullRef<float>(), memory), length);
        Sound.Clear();
    }

    public Span<float> Sound { get; }

    public void Dispose() => Marshal.FreeHGlobal(memory);
}
