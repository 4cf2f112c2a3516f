using Tolvane.Engine.Drawing;

namespace Tolvane.Fight.Stages.View;

/// <summary>A colour that changes over time. The time goes from 0 to 1.</summary>
public sealed class ColorGradient(params (float Time, Color Color)[] keys)
{
    public static readonly ColorGradient Clear = new((0, Color.Clear));

    public Color Evaluate(float time)
    {
        if (time <= keys[0].Time) return keys[0].Color;
        for (var i = 1; i < keys.Length; i++)
        {
            var from = keys[i - 1];
            var to = keys[i];
            if (time <= to.Time) return Color.Lerp(from.Color, to.Color, (time - from.Time) / (to.Time - from.Time));
        }
        return keys[^1].Color;
    }
}
