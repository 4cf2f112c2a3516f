using System.Runtime.InteropServices;

namespace Tolvane.Engine.Sound.Baking;

/// A silent buffer outside the managed heap. A song has thousands of notes: in arrays they would stay until some later collection,
/// in a pool for good.
readonly unsafe struct Scratch(int length) : IDisposable
{
    readonly float* samples = (float*)NativeMemory.AllocZeroed((nuint)length, sizeof(float));

    public Span<float> Sound => new(samples, length);

    public void Dispose() => NativeMemory.Free(samples);
}
