using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Combat;

/// A collider belongs to the components of its own node, or else to those of the parent.
public static class ColliderOwner
{
    public static T? Owner<T>(this Collider collider) where T : Component => collider.Node.Owner<T>();

    public static T? Owner<T>(this SceneNode node) where T : Component => node.Find<T>() ?? node.Parent?.Find<T>();
}
