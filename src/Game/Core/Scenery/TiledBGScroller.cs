using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Core.Scenery;

/// <summary>Stretches a tiled sprite from its start size to its end size, again and again.</summary>
public sealed class TiledBGScroller : Component
{
    public Vector2 baseTileSize, startSizeMultiplier, endSizeMultiplier;
    public float speed = 1;

    Sprite spriteRenderer;
    Vector2 currentMultiplier;

    protected override void Awake() => spriteRenderer = Get<Sprite>();

    protected override void Start()
    {
        currentMultiplier = startSizeMultiplier;
        spriteRenderer.size = baseTileSize * currentMultiplier;
    }

    protected override void Update()
    {
        var remaining = endSizeMultiplier - currentMultiplier;
        var step = speed * Time.Delta;
        currentMultiplier = remaining.Length() <= step ? endSizeMultiplier : currentMultiplier + remaining.Normalized() * step;
        if (currentMultiplier.IsNearlyEqual(endSizeMultiplier)) currentMultiplier = startSizeMultiplier;
        spriteRenderer.size = baseTileSize * currentMultiplier;
    }
}
