namespace Tolvane.Engine.Tweens;

public static class Tweening
{
    /// A new tween that runs from this frame on; its steps are named right after.
    public static Tween Tween(this SceneNode node, Ease ease = Ease.Out) => new(node.Scene?.App ?? App.Current, node, ease);

    /// Ends all that belong to this node, where they are.
    public static void KillTweens(this SceneNode node) => node.Scene?.App.Tweens.Kill(node);
}
