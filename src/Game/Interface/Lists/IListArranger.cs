using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Interface;

/// <summary>Places the items of a `DynamicListView`, sizes the scroll content to fit and scrolls it back to its origin.</summary>
public interface IListArranger
{
    void Arrange(IReadOnlyList<SceneNode> items, ScrollArea scrollRect);
    void SetPadding(float top, float left, float right, float bot);
}
