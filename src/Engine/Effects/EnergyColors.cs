using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Effects;

/// The four tones of one kind of energy, from its outline to its hottest middle.
public readonly record struct EnergyColors(Color Deep, Color Main, Color Bright, Color Core)
{
    /// A bright edge round a dark middle: for a large shape that a figure or brighter shapes must stand out against.
    public EnergyColors Hollow => new(Bright, Main, Color.Lerp(Deep, Main, 0.45f), Color.Lerp(Deep, Main, 0.08f));

    public static EnergyColors Of(string deep, string main, string bright, string core) =>
        new(Color.Parse(deep), Color.Parse(main), Color.Parse(bright), Color.Parse(core));
}
