using System.Buffers;

namespace Tolvane.Engine.Sound.Baking;

/// A pooled, zeroed buffer. A song has thousands of notes; with a new array for each, memory would peak at half a gigabyte.
readonly ref struct Scratch
{
    readonly float[] rented;

    public Scratch(int length)
    {
        rented = ArrayPool<float>.Shared.Rent(length);
        Sound = rented.AsSpan(0, length);
        Sound.Clear();
    }

    public Span<float> Sound { get; }

    public void Dispose() => ArrayPool<float>.Shared.Return(rented);
}
