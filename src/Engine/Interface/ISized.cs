using System.Numerics;

namespace Tolvane.Engine.Interface;

/// What knows by itself how large it would like to be.
public interface ISized
{
    Vector2 PreferredSize { get; }
}
