using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Core.Scenery;

/// Lets a sprite grow from its least size to its largest: once, back and forth, or over and over.
public sealed class ScrollingSpriteController : Component
{
    public enum LoopType { NONE, MIRROR, CONTINUOUS }

    public Sprite spriteRenderer = null!;
    public Vector2 minTileSize, maxTileSize, tilingSpeed;
    public LoopType loopType;
    public int loopDirection = 1;

    Vector2 Size { get => spriteRenderer.size!.Value; set => spriteRenderer.size = value; }

    protected override void Start()
    {
        Size = minTileSize;
        StartRoutine(IEScroll());
    }

    IEnumerator<Wait> IEScroll()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (loopType == LoopType.NONE && Size.IsAt(maxTileSize)) yield break;
            Size = Vector2.Clamp(Size + tilingSpeed * Time.Delta * loopDirection, minTileSize, maxTileSize);
            if (loopType == LoopType.CONTINUOUS && Size.IsAt(maxTileSize)) Size = minTileSize;
            if (loopType != LoopType.MIRROR) continue;
            if (Size.IsAt(maxTileSize)) loopDirection = -1;
            else if (Size.IsAt(minTileSize)) loopDirection = 1;
        }
    }
}

/// Stretches a tiled sprite towards its end size and begins again when it is there.
public sealed class TiledBGScroller : Component
{
    public Vector2 baseTileSize, startSizeMultiplier, endSizeMultiplier;
    public float speed = 1;

    Sprite spriteRenderer = null!;
    Vector2 currentMultiplier;

    protected override void Awake() => spriteRenderer = Get<Sprite>();

    protected override void Start()
    {
        currentMultiplier = startSizeMultiplier;
        spriteRenderer.size = baseTileSize * currentMultiplier;
    }

    protected override void Update()
    {
        var rest = endSizeMultiplier - currentMultiplier;
        var step = speed * Time.Delta;
        currentMultiplier = rest.Length() <= step ? endSizeMultiplier : currentMultiplier + rest.Normalized() * step;
        if (currentMultiplier.IsAt(endSizeMultiplier)) currentMultiplier = startSizeMultiplier;
        spriteRenderer.size = baseTileSize * currentMultiplier;
    }
}

/// Moves layers with the view, each by its own share.
public sealed class ParallaxController : Component
{
    public record struct ParallaxObject(SceneNode? transform, Vector2 intensity, Vector2 offset, bool keepY);

    public SceneNode? referenceView;
    public ParallaxObject[] objects = [];
    public bool isActive = true;

    protected override void Update()
    {
        if (!isActive || !referenceView.Alive()) return;
        var way = referenceView.WorldPosition - Node.WorldPosition;
        foreach (ref readonly var layer in objects.AsSpan())
        {
            if (!layer.transform.Alive()) continue;
            var place = way * layer.intensity + layer.offset;
            layer.transform.WorldPosition = layer.keepY ? place with { Y = layer.transform.WorldPosition.Y } : place;
        }
    }
}

static class Places
{
    /// Closer than anybody could see.
    public static bool IsAt(this Vector2 place, Vector2 other) => Vector2.DistanceSquared(place, other) < 1e-10f;
}
