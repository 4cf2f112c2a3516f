using Tolvane.Engine;
using Tolvane.Stages.View;

namespace Tolvane.Stages;

/// Begins outside the area and outside the view, wherever the fight stands by then, so that nobody sees it appear.
public sealed class ComesFromOutside : Component
{
    /// Beyond the edge of the view.
    const float Margin = 1;

    public bool isFromRight;

    /// How far behind the first of its wave it comes.
    public float distance;

    float edge;

    protected override void Awake()
    {
        edge = Node.WorldPosition.X;
        Place();
    }

    /// Once more: with a new section the view moves after everybody in it has come alive.
    protected override void Start() => Place();

    void Place()
    {
        var left = MathF.Min(edge, StageCamera.Instance?.Bounds.Min.X ?? edge);
        var right = MathF.Max(edge, StageCamera.Instance?.Bounds.Max.X ?? edge);
        Node.WorldPosition = Node.WorldPosition with { X = isFromRight ? right + Margin + distance : left - Margin - distance };
    }
}
