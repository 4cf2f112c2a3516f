using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Interface;

/// Interface elements that stand among the things of the world: bars over heads, numbers, signs. They sort with the sprites,
/// stay readable on someone who faces left, and are for looking at only. Scale the node from interface units to world units.
public sealed class WorldCanvas : Renderer
{
    protected internal override void Awake() => Node.Rect ??= new() { AnchoredPosition = Node.Position };

    protected internal override void Draw(DrawList list, in View view) => App.Interface.Draw(Node, list, view);
}
