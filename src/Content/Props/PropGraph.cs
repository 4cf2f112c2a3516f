using Tolvane.Engine.Animation;

namespace Tolvane.Content.Props;

/// What the things of the street do. States are named after the clips of the drawings.
static class PropGraph
{
    /// Cracked by the first blow, in pieces after the last. Its last frame takes it away.
    public static readonly AnimationGraph Crate = new("crate", [new("break", When.Triggered("break")), new("hit", When.Triggered("hit"))],
        new("idle"), new("hit") { Then = "cracked" }, new("cracked"), new("break"));

    /// Lies there and moves a little.
    public static readonly AnimationGraph Still = new("still", [], new AnimationState("idle"));
}
