using System.Numerics;
using Tolvane.Core;

namespace Tolvane.Stages.View;

/// Keeps a weather emitter over the camera's view.
public sealed class AmbianceController : ObservableMonoBehavior
{
    public Vector2 offset;

    /// Keeps the emitter's box inside the play area.
    public bool isClampedToAreaBounds;

    /// The size of the emitter's box.
    public Vector2 _emissionArea;

    protected override void LateUpdate()
    {
        if (StageCamera.Instance is not { } camera) return;
        var place = camera.Camera.Node.WorldPosition + offset;
        if (isClampedToAreaBounds && AreaBounds.GetActiveAreaBounds() is { } area)
            place = area.ClampBoundsToBounds(place, new(-_emissionArea / 2, _emissionArea / 2));
        Node.WorldPosition = place;
    }
}
