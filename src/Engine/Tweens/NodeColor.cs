using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Engine.Tweens;

/// <summary>Sets a node's colour and opacity, whichever component draws it.</summary>
static class NodeColor
{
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

    public static void SetColor(SceneNode node, Color color)
    {
        for (var i = 0; i < node.Components.Count; i++)
            switch (node.Components[i])
            {
                case Graphic graphic: graphic.color = color; break;
                case Sprite sprite: sprite.tint = color; break;
            }
    }
}
