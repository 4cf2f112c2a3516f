using SkiaSharp;

namespace Tolvane.Desktop.Art;

/// The two colours that go with every flat colour, so that all drawings are shaded alike.
static class Tones
{
    /// Darker, and pulled towards the violet of the night.
    public static SKColor Shade(SKColor color)
    {
        const float light = 0.62f, violet = 0.2f;
        return new(
            (byte)(color.Red * light * (1 - violet) + 58 * violet),
            (byte)(color.Green * light * 0.94f * (1 - violet) + 26 * violet),
            (byte)(color.Blue * light * 1.12f * (1 - violet) + 104 * violet),
            color.Alpha);
    }

    /// Towards warm white.
    public static SKColor Shine(SKColor color) => new(
        (byte)(color.Red + (255 - color.Red) * 0.55f),
        (byte)(color.Green + (244 - color.Green) * 0.5f),
        (byte)(color.Blue + Math.Max(0, 214 - color.Blue) * 0.42f),
        color.Alpha);

    public static SKColor Fade(this SKColor color, float opacity) => color.WithAlpha((byte)(color.Alpha * Math.Clamp(opacity, 0, 1)));
}
