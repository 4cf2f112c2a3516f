namespace Tolvane.Engine.Sound.Baking;

/// What is played on an instrument: pitch in hertz, strength from 0 to 1. Effects are played at full strength.
readonly record struct Note(float Pitch, float Seconds, float Strength);
