using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Core.Scenery;

/// <summary>Lets a sprite grow from its smallest size to its largest: once, back and forth, or over and over.</summary>
public sealed class ScrollingSpriteController : Component
{
    public enum LoopType { NONE, MIRROR, CONTINUOUS }

    public Sprite spriteRenderer;
    public Vector2 minTileSize, maxTileSize, tilingSpeed;
    public LoopType loopType;
    public int loopDirection = 1;

    Vector2 Size { get => spriteRenderer.size!.Value; set => spriteRenderer.size = value; }

    protected override void Start()
    {
        Size = minTileSize;
        StartCoroutine(IEScroll());
    }

    IEnumerator<Wait> IEScroll()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (loopType == LoopType.NONE && Size.IsNearlyEqual(maxTileSize)) yield break;
            Size = Vector2.Clamp(Size + tilingSpeed * Time.Delta * loopDirection, minTileSize, maxTileSize);
            if (loopType == LoopType.CONTINUOUS && Size.IsNearlyEqual(maxTileSize)) Size = minTileSize;
            if (loopType != LoopType.MIRROR) continue;
            if (Size.IsNearlyEqual(maxTileSize)) loopDirection = -1;
            else if (Size.IsNearlyEqual(minTileSize)) loopDirection = 1;
        }
    }
}
