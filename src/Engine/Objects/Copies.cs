using System.Numerics;

namespace Tolvane.Engine;

public static class Copies
{
    /// A copy of the whole tree, from a template or a living node. It joins the parent, or the active scene, and comes alive
    /// inside this call if both it and its new parent are active; its Start comes later, so its fields may still be set.
    public static SceneNode Copy(this SceneNode source, SceneNode? parent = null, Vector2? at = null)
    {
        var app = parent?.Scene?.App ?? source.Scene?.App ?? App.Current;
        var copy = Copier.Copy(source);
        if (parent != null) parent.Children.Attach(copy);
        else copy.JoinScene(app.Scenes.Active);
        if (at is { } place) copy.WorldPosition = place;
        if (parent == null || parent.Scene != null) app.Lifecycle.Refresh(copy);
        return copy;
    }

    /// Copies the component's whole node and answers the copy's component of that type.
    public static T Copy<T>(this T source, SceneNode? parent = null, Vector2? at = null) where T : Component =>
        source.Node.Copy(parent, at).Get<T>();
}
