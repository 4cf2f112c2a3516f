using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Effects;

/// The four tones of one kind of energy, from its outline to its hottest middle.
public readonly record struct EnergyColors(Color Deep, Color Main, Color Bright, Color Core)
{
    public static EnergyColors Of(string deep, string main, string bright, string core) =>
        new(Color.Parse(deep), Color.Parse(main), Color.Parse(bright), Color.Parse(core));
}
