using Tolvane.Engine;

namespace Tolvane.Stages;

/// Screen effects that belong together: shaking, zoom, time speed, overlays.
public sealed class GameFlairValuesContainer : Asset;

/// Runs screen effects relative to whoever causes them.
public sealed class GameFlairController : Component
{
    public static void SetFlair(GameFlairValuesContainer? container, SceneNode caller) { }
}

public static class CameraShakeController
{
    public static void TryShake() { }
    public static void TryZoomIn() { }
    public static void TryZoomOut() { }
}
