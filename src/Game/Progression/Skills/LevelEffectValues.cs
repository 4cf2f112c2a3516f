namespace Tolvane.Progression.Skills;

/// One value for each level. Levels outside the list take the nearest.
public sealed class LevelEffectValues
{
    public float[] values = [];

    public float GetValue(int level) => values[Math.Clamp(level, 1, values.Length) - 1];
}
