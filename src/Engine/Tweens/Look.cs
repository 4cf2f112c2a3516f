using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Engine.Tweens;

/// Reads and writes a node's colour and opacity, whichever component draws it.
static class Look
{
    public static readonly Value Alpha = new(static node => new(AlphaOf(node)), static (node, to) => SetAlpha(node, to.X));

    static float AlphaOf(SceneNode node) =>
        node.Find<CanvasGroup>()?.alpha ?? node.Find<PuppetRenderer>()?.opacity ?? ColorOf(node).A / 255f;

    public static void SetAlpha(SceneNode node, float alpha)
    {
        if (node.Find<CanvasGroup>() is { } group)
        {
            group.alpha = alpha;
            return;
        }
        for (var i = 0; i < node.Components.Count; i++)
            switch (node.Components[i])
            {
                case PuppetRenderer puppet: puppet.opacity = alpha; break;
                case Graphic graphic: graphic.color = graphic.color.WithOpacity(alpha); break;
                case Sprite sprite: sprite.tint = sprite.tint.WithOpacity(alpha); break;
            }
    }

    static Color ColorOf(SceneNode node) => node.Find<Graphic>()?.color ?? node.Find<Sprite>()?.tint ?? Color.White;

    public static void SetColor(SceneNode node, Color color)
    {
        for (var i = 0; i < node.Components.Count; i++)
            switch (node.Components[i])
            {
                case Graphic graphic: graphic.color = color; break;
                case Sprite sprite: sprite.tint = color; break;
            }
    }

    public static void SetPicture(SceneNode node, Picture? picture)
    {
        for (var i = 0; i < node.Components.Count; i++)
            switch (node.Components[i])
            {
                case Image image: image.picture = picture; break;
                case Sprite sprite: sprite.picture = picture; break;
            }
    }
}
