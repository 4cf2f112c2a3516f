using SkiaSharp;
using Tolvane.Engine.Drawing;

namespace Tolvane.Desktop.Art;

/// Pixels of one page outside the managed heap, with the places of its pictures.
sealed record Baked(SKBitmap Pixels, Stamp[] Stamps) : IDisposable
{
    public void Dispose() => Pixels.Dispose();
}
