using Tolvane.Engine;

namespace Tolvane.Stages;

/// An area of the map, which is where a chapter takes place.
public sealed class AreaConfig : Asset
{
    public ChapterInfo refChapterInfo = null!;
}
