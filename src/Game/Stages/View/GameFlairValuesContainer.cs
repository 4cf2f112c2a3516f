using Tolvane.Engine;

namespace Tolvane.Stages.View;

/// Screen effects that belong together: one group after the other, what is in a group side by side.
public sealed class GameFlairValuesContainer : Asset
{
    public enum BlendMode { OVERRIDE, ADDITIVE }

    public BlendMode blendMode;
    public GameFlairValues[][] linkedFlairs = [];
}
