using Tolvane.Engine;
using Tolvane.Engine.Animation;

namespace Tolvane.Stages.View;

/// Fires the camera's canned shake and zoom animations.
public sealed class CameraShakeController : Component
{
    public Animator animator = null!;

    public static CameraShakeController? instance => App.Current.Single<CameraShakeController>();

    protected override void Awake() => BecomeSingle<CameraShakeController>();

    public static void TryShake() => instance?.Shake();
    public static void TryZoomInstant() => instance?.ZoomInstant();
    public static void TryZoomIn() => instance?.ZoomIn();
    public static void TryZoomOut() => instance?.ZoomOut();

    public void Shake() => animator.Trigger("shake");
    public void ZoomInstant() => animator.Trigger("zoom");
    public void ZoomIn() => animator.Trigger("zoom in");
    public void ZoomOut() => animator.Trigger("zoom out");
}
