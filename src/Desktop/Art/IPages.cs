namespace Tolvane.Desktop.Art;

/// <summary>
/// Receives baked pixels. The game stores them in GPU textures, tools and tests in bitmaps. Page 0 always exists and is white. Only the drawing
/// thread may call this.
/// </summary>
public interface IPages
{
    int Create(int width, int height);

    /// <summary>Writes whole rows. They come in order, from the top. Copy the pixels, because the caller uses the array again.</summary>
    void Write(int page, uint[] pixels, int firstRow, int rows);

    void Remove(int page);
}
