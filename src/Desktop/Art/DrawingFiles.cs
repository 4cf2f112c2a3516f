using System.Collections.Concurrent;

namespace Tolvane.Desktop.Art;

/// <summary>
/// The drawing files that artworks are baked from. Many artworks are made from the same file, and reading it again for each would leave much
/// garbage. So all threads share a drawing. It is freed by a garbage collection when no thread uses it.
/// </summary>
sealed class DrawingFiles(Lettering letters)
{
    readonly ConcurrentDictionary<string, WeakReference<SvgDrawing?>> drawings = new();

    /// <summary>Returns the drawing of this file, and reads the file if needed.</summary>
    public SvgDrawing this[string path]
    {
        get
        {
            var known = drawings.GetOrAdd(path, static _ => new(null));
            lock (known)
            {
                if (known.TryGetTarget(out var drawing)) return drawing;
                drawing = new(path, letters);
                known.SetTarget(drawing);
                return drawing;
            }
        }
    }
}
