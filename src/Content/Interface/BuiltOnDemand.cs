using Tolvane.Engine;

namespace Tolvane.Content.Interface;

/// Builds its node's content when the node is first shown.
public sealed class BuiltOnDemand : Component
{
    public Func<SceneNode> build = null!;

    protected override void Awake() => Node.Holding(build());
}
