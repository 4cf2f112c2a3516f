using Tolvane.Engine;

namespace Tolvane.Interface;

public static class NodePools
{
    /// <summary>
    /// Activates the first `count` nodes of the pool and deactivates the others. If the pool has too few nodes, adds copies of the template.
    /// </summary>
    public static void ShowCopies(this List<SceneNode> pool, SceneNode template, SceneNode parent, int count)
    {
        while (pool.Count < count) pool.Add(template.Copy(parent));
        for (var i = 0; i < pool.Count; i++) pool[i].IsActive = i < count;
    }

    /// <summary>
    /// Activates the first `count` components of the pool and deactivates the others. If the pool has too few, adds copies of the template.
    /// </summary>
    public static void ShowCopies<T>(this List<T> pool, T template, SceneNode? parent, int count) where T : Component
    {
        while (pool.Count < count) pool.Add(template.Copy(parent));
        for (var i = 0; i < pool.Count; i++) pool[i].Node.IsActive = i < count;
    }
}
