using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Menus.Widgets;

namespace Tolvane.Content.Interface;

/// The keyboard in a grid that scrolls: an arrow key marks the next tile on that side, and Enter presses the marked one.
/// Tiles come from `CursorRow.AddTo`.
sealed class GridCursor : Component
{
    const float GlideRate = 24, Margin = 20;

    readonly List<CursorRow> tiles = [];
    CursorRow? marked;
    bool isGliding;

    /// Up is positive, as everywhere in the interface.
    Vector2 Step => new(Pressed(Key.Right) - Pressed(Key.Left), Pressed(Key.Up) - Pressed(Key.Down));

    protected override void Awake() => Get<ScrollControls>().scrollsByArrows = false;

    /// To the scroll window in that list.
    public static SceneNode AddTo(SceneNode list) => list.Set<ScrollArea>(static area => area.Node.With(new GridCursor()));

    /// Nothing is marked until the first arrow key.
    protected override void OnDisable() => Mark(null);

    protected override void Update()
    {
        var step = Step;
        if (step != default && Get<ScrollControls>().HasKeys()) Mark(FindNext(step));
        if (isGliding) GlideToMarked();
    }

    int Pressed(Key key) => App.Input.WasPressed(key) ? 1 : 0;

    void Mark(CursorRow? tile)
    {
        marked?.Mark(false);
        marked = tile;
        marked?.Mark(true);
        isGliding = marked != null;
    }

    CursorRow? FindNext(Vector2 step)
    {
        var window = Node.Rect!;
        var from = marked == null ? default : MiddleOf(marked);
        if (marked == null || from.Y < window.Min.Y || from.Y > window.Max.Y)
        {
            // Begins at the upper left, also after the marked tile was scrolled away.
            from = new(window.Min.X, window.Max.Y);
            step = new(1, -1);
        }
        tiles.Clear();
        Node.FindAllDownwards(tiles);
        var next = marked;
        var least = float.MaxValue;
        foreach (var tile in tiles)
        {
            var way = MiddleOf(tile) - from;
            var ahead = Vector2.Dot(way, step);
            var distance = ahead + 2 * MathF.Abs(way.X * step.Y - way.Y * step.X);
            if (ahead < 1 || distance >= least) continue;
            next = tile;
            least = distance;
        }
        return next;
    }

    Vector2 MiddleOf(CursorRow tile) => Node.ToLocal(tile.Node.ToWorld(tile.Node.Rect!.Center));

    /// Ends when the whole tile is in view, or when somebody scrolls by hand.
    void GlideToMarked()
    {
        var scroll = Get<ScrollArea>();
        var window = Node.Rect!;
        var range = scroll.content!.Rect!.Size.Y - window.Size.Y;
        var reach = marked!.Node.Rect!.Size.Y / 2 + Margin;
        var y = MiddleOf(marked).Y;
        var missing = MathF.Max(0, y + reach - window.Max.Y) + MathF.Min(0, y - reach - window.Min.Y);
        var before = scroll.Position;
        var share = 1 - MathF.Exp(-GlideRate * Time.RealDelta);
        if (range > 0) scroll.ScrollTo(before with { Y = Math.Clamp(before.Y + missing / range * share, 0, 1) });
        isGliding = !scroll.IsHeld && MathF.Abs(scroll.Position.Y - before.Y) > 0.0005f;
    }
}
