using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Tweens;

namespace Tolvane.Menus.Widgets;

public readonly record struct ResizingSetup(Vector2 targetSize, float duration, Ease ease);

/// Tweens its element's size. A new resize replaces the running one where it stands.
public sealed class RectResizer : Component
{
    Tween? _sequence;
    Action? _onCanceled;

    /// `onCanceled` runs at the next call, also when this resize has finished by then.
    public void BeginResize(ResizingSetup setup, Action? onFinish, Action? onCanceled)
    {
        _sequence?.Kill();
        _onCanceled?.Invoke();
        _onCanceled = onCanceled;
        _sequence = Node.Tween(setup.ease).GrowTo(setup.targetSize, setup.duration).Call(() => onFinish?.Invoke());
    }
}
