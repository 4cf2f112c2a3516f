using SkiaSharp;

namespace Tolvane.Desktop.Art;

/// Receives baked pixels: GPU textures, or bitmaps in tools and tests. Used by the drawing thread only.
/// Page 0 is white and always there.
public interface IPages
{
    int Create(int width, int height);

    /// Whole rows, from the upper edge down.
    void Write(int page, SKBitmap pixels, int firstRow, int rows);

    void Remove(int page);
}
