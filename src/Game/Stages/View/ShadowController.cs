using Tolvane.Engine;

namespace Tolvane.Stages.View;

/// Shown exactly while its caster is.
public sealed class ShadowController : Component
{
    public SceneNode? shadowCaster, shadow;

    protected override void LateUpdate()
    {
        if (shadow.Alive()) shadow.IsActive = shadowCaster.Alive() && shadowCaster.IsActive;
    }
}
