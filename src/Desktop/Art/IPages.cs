namespace Tolvane.Desktop.Art;

/// Receives baked pixels: GPU textures, or bitmaps in tools and tests. Used by the drawing thread only.
/// Page 0 is white and always there.
public interface IPages
{
    int Create(int width, int height);

    /// Whole rows, which come from the upper edge down. The pixels are only lent.
    void Write(int page, uint[] pixels, int firstRow, int rows);

    void Remove(int page);
}
