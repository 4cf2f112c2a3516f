namespace Tolvane.Engine.Sound;

/// The volume of one category: what the player has set, and what the game fades for a while.
public sealed class Fader
{
    float fadeTarget = 1;
    float fadePerSecond;
    float faded = 1;

    /// From 0 to 1, as set by the player.
    public float Volume { get; set; } = 1;

    public bool IsMuted { get; set; }

    /// Fades everything of this category, whatever the player has set; 1 brings it back.
    public void FadeTo(float level, float seconds)
    {
        fadeTarget = level;
        fadePerSecond = 1 / MathF.Max(0.001f, seconds);
    }

    /// Ears hear ratios, so a slider at half must do more than halve the wave.
    internal float Level => IsMuted ? 0 : Volume * Volume * faded;

    internal void Pass(float seconds)
    {
        if (faded != fadeTarget) faded += Math.Clamp(fadeTarget - faded, -fadePerSecond * seconds, fadePerSecond * seconds);
    }
}
