namespace Tolvane.Persistence;

/// The stars of one stage. Each is 0 or 1: completed, under the clear time, without a revive.
public sealed class StageSavedData
{
    public int chapterNum, stageNum;
    public int[] normalStars = [], hardStars = [];

    public int CountNormalStars() => normalStars.Sum();
    public int CountHardStars() => hardStars.Sum();
    public int CountAllStars() => CountNormalStars() + CountHardStars();
}
