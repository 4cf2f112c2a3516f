using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Combat;

public static class ColliderOwner
{
    /// Whose collider it is: it lies on his own node or on one right below.
    public static T? Owner<T>(this Collider collider) where T : Component => collider.Find<T>() ?? collider.Node.Parent?.Find<T>();
}
