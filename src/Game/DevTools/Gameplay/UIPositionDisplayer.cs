using System.Numerics;
using Tolvane.Engine;

namespace Tolvane.DevTools;

/// <summary>For development: reads the position of an interface element, in pixels.</summary>
public sealed class UIPositionDisplayer : Component
{
    public SceneNode? rectNode;

    public Vector2 worldposition { get; private set; }

    protected override void Update()
    {
        if (rectNode.Exists()) worldposition = rectNode.WorldPosition;
    }
}
