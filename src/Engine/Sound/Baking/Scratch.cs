using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tolvane.Engine.Sound.Baking;

/// A silent buffer outside the managed heap. A song has thousands of notes: in arrays they would stay until some later collection,
/// in a pool for good.
readonly struct Scratch : IDisposable
{
    readonly IntPtr memory;
    readonly int length;

    public Scratch(int length)
    {
        this.length = length;
        memory = Marshal.AllocHGlobal(length * sizeof(float));
        Sound.Clear();
    }

    public Span<float> Sound => MemoryMarshal.CreateSpan(ref Unsafe.AddByteOffset(ref Unsafe.NullRef<float>(), memory), length);

    public void Dispose() => Marshal.FreeHGlobal(memory);
}
