using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages.Screens;

/// Makes the markers that point into the stage. Others ask for theirs as soon as they start, so it starts first.
[Order(-1)]
public sealed class GoSignal : Component
{
    public UiRect _canvasRect => Node.Rect!;

    /// Templates: switched off themselves, copied for each use.
    public StageSignal genericSignal = null!, exitSignal = null!, enterSignal = null!;
    public OffscreenIndicator offscreenIndicator = null!, hazardOffscreenIndicator = null!;

    /// Kept free along the screen's edges.
    public Vector2 bottomLeftPadding, topRightPadding;

    public static GoSignal? instance => App.Current.Single<GoSignal>();

    public Vector2 screenSize => _canvasRect.Size;

    protected override void Awake() => BecomeSingle<GoSignal>();

    public static StageSignal? ShowEnter(Vector2 worldPosition, StageSignal.Direction direction) =>
        instance?.CreateSignal(instance.enterSignal, worldPosition, direction);
    public static StageSignal? ShowExit(Vector2 worldPosition, StageSignal.Direction direction) =>
        instance?.CreateSignal(instance.exitSignal, worldPosition, direction);
    public static StageSignal? ShowGenericSignal(Vector2 worldPosition, StageSignal.Direction direction) =>
        instance?.CreateSignal(instance.genericSignal, worldPosition, direction);

    public StageSignal CreateSignal(StageSignal template, Vector2 worldPosition, StageSignal.Direction direction)
    {
        var signal = Make(template);
        signal.SetTargetWorldPosition(worldPosition, direction);
        return signal;
    }

    /// For somebody who aims it every frame and hides it while it is not needed.
    public static OffscreenIndicator? AddOffScreenIndicator() => instance?.Make(instance.offscreenIndicator);
    public static OffscreenIndicator? AddHazardOffScreenIndicator() => instance?.Make(instance.hazardOffscreenIndicator);

    T Make<T>(T template) where T : StageSignal
    {
        var signal = template.Copy(template.Node.Parent ?? Node);
        signal.Initialize(screenSize, bottomLeftPadding, topRightPadding);
        return signal;
    }
}
