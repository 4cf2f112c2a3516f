using Tolvane.Engine;

namespace Tolvane.Fight.Stages.View;

/// <summary>Shows a shadow only while the object that casts it is active.</summary>
public sealed class ShadowController : Component
{
    public SceneNode? shadowCaster, shadow;

    protected override void LateUpdate()
    {
        if (shadow.Exists()) shadow.IsActive = shadowCaster.Exists() && shadowCaster.IsActive;
    }
}
