using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Puppets;

/// How a stage lights its figures. All of it is tints and offsets, so one set of pictures serves every place and state.
public readonly record struct Lighting(Color Ink, Color Rim, Color Near, Color Far)
{
    public static readonly Lighting Studio = new(new(0x1b, 0x10, 0x2b), new(0xff, 0xe9, 0xc2), Color.White, new(0xbc, 0xae, 0xda));
    public static readonly Lighting Night = new(new(0x1b, 0x10, 0x2b), new(0xff, 0xc9, 0xa6), new(0xff, 0xf6, 0xfb), new(0xac, 0x9c, 0xd4));

    /// Towards the light and as wide as the lit edge, in drawing units; the same on the screen whichever way the figure faces.
    public Vector2 RimOffset { get; init; } = new(3, -2.7f);

    /// Everything inside the outlines in this one colour.
    public Color? Flash { get; init; }

    /// Laid thinly over the colours: ice, which tints alone cannot make of a red vest.
    public Color? Wash { get; init; }

    /// A second outline around the whole figure.
    public Color? Halo { get; init; }

    /// Scales the halo's width.
    public float HaloSize { get; init; } = 1;

    /// The colour of a frozen figure, in place of the usual one.
    public Color? Ice { get; init; }

    /// 1 is solid.
    public float Opacity { get; init; } = 1;
}
