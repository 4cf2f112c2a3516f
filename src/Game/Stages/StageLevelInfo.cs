namespace Tolvane.Stages;

/// One difficulty of a stage.
public sealed class StageLevelInfo
{
    public int level;
}
