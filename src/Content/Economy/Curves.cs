using Tolvane.Progression;

namespace Tolvane.Content.Economy;

static class Curves
{
    /// <summary>
    /// Returns a curve through the given points, with straight lines between them.
    /// Before the first point and after the last one, the value stays the same.
    /// </summary>
    public static StatsGrowthCurve Through(params (int Level, int Value)[] points)
    {
        var lowest = points.Min(static point => point.Value);
        var highest = points.Max(static point => point.Value);
        return new()
        {
            maxLevel = points[^1].Level,
            firstLevelValue = lowest,
            lastLevelValue = highest,
            growthCurve = new([.. points.Select(point => ((float)point.Level - 1, (float)(point.Value - lowest) / (highest - lowest)))]),
        };
    }
}
