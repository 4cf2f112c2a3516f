using System.Runtime.InteropServices;
using System.Text;

namespace Tolvane.Engine.Storage;

/// Tells whether stored bytes are still those that were written (FNV-1a, 64 bits).
internal static class Checksum
{
    const ulong Start = 14695981039346656037, Factor = 1099511628211;

    public static long Of(ReadOnlySpan<byte> bytes) => (long)Add(Start, bytes);

    /// Of one preference with its key and kind, so that no value can turn up under another key.
    public static long Of(string key, object value)
    {
        var sum = Add(Add(Start, Encoding.UTF8.GetBytes(key)), [0]);
        return (long)(value switch
        {
            int whole => Add(Add(sum, "i"u8), MemoryMarshal.AsBytes(new ReadOnlySpan<int>(in whole))),
            float real => Add(Add(sum, "f"u8), MemoryMarshal.AsBytes(new ReadOnlySpan<float>(in real))),
            _ => Add(Add(sum, "t"u8), Encoding.UTF8.GetBytes((string)value)),
        });
    }

    static ulong Add(ulong sum, ReadOnlySpan<byte> bytes)
    {
        foreach (var one in bytes) sum = (sum ^ one) * Factor;
        return sum;
    }
}
