namespace Tolvane.Engine.Sound.Music;

/// One note of a score. The delay, in seconds, spreads a strummed chord.
public readonly record struct ScoreNote(float Beat, float Beats, int Pitch, float Strength, float Delay);
