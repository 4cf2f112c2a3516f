using System.Runtime.InteropServices;

namespace Tolvane.Desktop.Art;

/// Run-length coding: flat colours pack to about a tenth, and unpack as fast as a memory copy.
/// Each word of the code counts pixels; its highest bit says whether one pixel repeats or that many different ones follow.
static class PixelCode
{
    const uint Repeats = 1u << 31;
    const int ShortestRun = 4;

    public static List<uint> Pack(ReadOnlySpan<uint> pixels)
    {
        var code = new List<uint>(pixels.Length / 8);
        var literals = 0;
        for (var at = 0; at < pixels.Length;)
        {
            var run = pixels[at..].IndexOfAnyExcept(pixels[at]);
            if (run < 0) run = pixels.Length - at;
            if (run >= ShortestRun)
            {
                Flush(code, pixels.Slice(at - literals, literals));
                literals = 0;
                code.Add(Repeats | (uint)run);
                code.Add(pixels[at]);
            }
            else literals += run;
            at += run;
        }
        Flush(code, pixels[^literals..]);
        return code;
    }

    static void Flush(List<uint> code, ReadOnlySpan<uint> literals)
    {
        if (literals.Length == 0) return;
        code.Add((uint)literals.Length);
        code.AddRange(literals);
    }

    /// False when the code does not fill the pixels exactly: it is damaged.
    public static bool Unpack(ReadOnlySpan<uint> code, Span<uint> pixels)
    {
        while (code.Length > 1)
        {
            var isRun = (code[0] & Repeats) != 0;
            var count = (int)(code[0] & ~Repeats);
            if (count > pixels.Length || (!isRun && count >= code.Length)) return false;
            if (isRun) pixels[..count].Fill(code[1]);
            else code.Slice(1, count).CopyTo(pixels);
            code = code[(isRun ? 2 : count + 1)..];
            pixels = pixels[count..];
        }
        return code.Length == 0 && pixels.Length == 0;
    }

    public static Span<uint> Words(Span<byte> bytes) => MemoryMarshal.Cast<byte, uint>(bytes);
}
