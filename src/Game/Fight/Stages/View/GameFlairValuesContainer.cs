using Tolvane.Engine;

namespace Tolvane.Fight.Stages.View;

/// <summary>Screen effects that belong together. The groups play one after the other, and the effects of one group at the same time.</summary>
public sealed class GameFlairValuesContainer : Asset
{
    public enum BlendMode { OVERRIDE, ADDITIVE }

    public BlendMode blendMode;
    public GameFlairValues[][] linkedFlairs = [];
}
