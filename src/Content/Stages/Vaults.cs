using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// Lifts the drawing of whoever walks in over the roadblock at an end of the street.
sealed class Vaults : Component
{
    const float Height = 0.75f;

    /// From where he takes off to the middle of the roadblock.
    const float Reach = 0.75f;

    PuppetRenderer body = null!;
    bool isUp;

    protected override void Awake() => body = Get<PuppetRenderer>();

    protected override void LateUpdate()
    {
        if (AreaBounds.GetActiveAreaBounds()?.GetBounds() is not { } street) return;
        var (x, y) = (Node.WorldPosition.X, Node.WorldPosition.Y);
        var beyond = MathF.Max(street.Min.X - x, x - street.Max.X);
        if (beyond <= 0 && !isUp) return;
        var middle = x < street.Center.X ? street.Min.X - Roadblock.Distance : street.Max.X + Roadblock.Distance;
        var way = (x - middle - Roadblock.Slant * y) / Reach;
        isUp = MathF.Abs(way) < 1;
        body.Lift = isUp ? Height * (1 - way * way) : 0;
    }
}
