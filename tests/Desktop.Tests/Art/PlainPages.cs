using SkiaSharp;
using Tolvane.Desktop.Art;

namespace Tolvane.Tests.Art;

/// Keeps the pixels of pages in memory, where a test can look at them.
sealed class PlainPages : IPages
{
    public List<uint[]?> Pages { get; } = [[uint.MaxValue], null];

    public int Create(int width, int height)
    {
        Pages.Add(new uint[width * height]);
        return Pages.Count - 1;
    }

    public void Write(int page, SKBitmap pixels, int firstRow, int rows)
    {
        var from = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        from.Slice(firstRow * pixels.Width, rows * pixels.Width).CopyTo(Pages[page].AsSpan(firstRow * pixels.Width));
    }

    public void Remove(int page) => Pages[page] = null;
}
