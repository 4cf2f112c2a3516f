using System.Numerics;

namespace Tolvane.Engine.Interface;

/// A component with a preferred size, for `ContentFitter`.
public interface ISized
{
    Vector2 PreferredSize { get; }
}
