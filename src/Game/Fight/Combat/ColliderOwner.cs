using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Fight.Combat;

/// <summary>Finds the component that a collider belongs to: on the collider's own node, or else on its parent.</summary>
public static class ColliderOwner
{
    public static T? FindOwner<T>(this Collider collider) where T : Component => collider.Node.FindOwner<T>();

    public static T? FindOwner<T>(this SceneNode node) where T : Component => node.Find<T>() ?? node.Parent?.Find<T>();
}
